import { daily, rub, type Tone, table } from '#kit';
import { person } from '../people.ts';
import { REFUNDS } from '../technology/agents.ts';

/** How far the assistant and its agents act on their own. A level is its place here. */
export const AI_LVL: readonly (readonly [label: string, tone: Tone])[] = [
  ['Выключен',             'mute'],
  ['Подсказывает',         'info'],
  ['Готовит черновики',    'acc'],
  ['Действует в лимитах',  'warn'],
  ['Полная автономия',     'err'],
];

/** What a department leaves to the assistant. */
export interface Autonomy {
  /** The department. */
  d: string;
  /** Its module. */
  m: string;
  /** The agent that works for it. */
  ag: string;
  /** The level, an index into `AI_LVL`. */
  lvl: number;
  /** What the assistant may do by itself. */
  lim: string;
  /** Who approves everything else. */
  head: string;
}

export const AI_AUTO: Autonomy[] = daily(() => table<Autonomy>()(
  ['d',                 'm',           'ag',         'lvl', 'head',              'lim'], [
  ['Продажи',           'crm',         'ag-sales',   2,     person('u4').name,   'КП и скидки до 5% — без согласования'],
  ['Поддержка клиентов','support',     'ag-support', 3,     person('u11').name,  `Возвраты до ${rub(REFUNDS)}, ответы клиентам 24/7`],
  ['Финансы',           'finance',     'ag-fin',     1,     person('u2').name,   'Только прогнозы и черновики платежей'],
  ['Бухгалтерия',       'accounting',  'ag-fin',     2,     person('u17').name,  'Разноска выписок и черновики проводок'],
  ['Склад',             'erp',         'ag-buy',     3,     person('u20').name,  'Волны сборки и перемещения внутри склада'],
  ['Закупки',           'procurement', 'ag-buy',     2,     person('u23').name,  'Заказы до 5 млн ₽ — черновиком на согласование'],
  ['Доставка',          'delivery',    'ag-buy',     3,     person('u36').name,  'Распределение доставок между курьерами'],
  ['Логистика',         'logistics',   'ag-buy',     1,     person('u12').name,  'Подсказки по маршрутам и расходу топлива'],
  ['Охрана',            'guard',       'ag-devops',  1,     person('u22').name,  'Оповещения о тревогах и опозданиях'],
  ['Аутстаффинг',       'outstaff',    'ag-hr',      2,     person('u24').name,  'Предлагает смены исполнителям по рейтингу'],
  ['HR и найм',         'hr',          'ag-hr',      0,     person('u6').name,   'Разбирает отклики и назначает интервью'],
  ['IT и серверы',      'infra',       'ag-devops',  3,     person('u3').name,   'Масштабирование до 2 узлов, перезапуск сервисов'],
  ['Юристы',            'legal',       'ag-content', 1,     person('u25').name,  'Проверяет договоры, подписывает только человек'],
  ['Трейдинг',          'trading',     'ag-trade',   4,     person('u8').name,   'Останавливает ботов при просадке 5% без согласования'],
]));
