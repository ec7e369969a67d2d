import { addDays, daily, earlier, type Status, table, today0 } from '#kit';
import { KSHIFTS } from '../../industries/cash-shifts.ts';
import { PARTY } from '../../parties.ts';

/** Goods that must carry codes of the national marking system. */
export interface MarkedGoods {
  n: string;
  /** Who in the holding sells them. */
  by: string;
  st: 'ok' | 'plan' | 'off';
  how: string;
}

export const MARKED_ST: Status<MarkedGoods['st']>[] = [
  ['ok',   'Работает',        'ok'],
  ['plan', 'Подключится',     'info'],
  ['off',  'Не используется', 'mute'],
];

export const MARKED_GOODS: MarkedGoods[] = table<MarkedGoods>()(
  ['n',                       'by',                           'st',   'how'], [
  ['Молочная продукция',      'Кофейни: молоко и сливки',     'ok',   'Приёмка по кодам, вывод из оборота при продаже'],
  ['Упакованная вода',        'Кофейни и офисы',              'ok',   'Приёмка по кодам'],
  ['Парфюмерия и косметика',  'Tarvik Retail: наборы ухода',  'ok',   'Ввод в оборот при импорте, агрегация в короба'],
  ['Лекарственные препараты', 'Аптеки (отраслевой модуль)',   'plan', 'Подключится вместе с аптечным бизнесом'],
  ['Обувь и одежда',          'Не продаём',                   'off',  '—'],
]);

/** What the marking system was told of codes. */
export interface CodeReport {
  /** The moment: "сегодня, 11:42" */
  t: string;
  op: string;
  doc: string;
  /** The number of codes. */
  n: number;
  st: 'ok' | 'wait' | 'err';
  note?: string;
  /** The id of the receipt whose codes wait for their check. */
  rcpt?: string;
}

export const CODE_ST: Status<CodeReport['st']>[] = [
  ['ok',   'Принято',     'ok'],
  ['wait', 'В обработке', 'warn'],
  ['err',  'Отказ',       'err'],
];

export const SOLD = 'Вывод из оборота: продажа';

export const CODE_REPORTS: CodeReport[] = daily(() => table<CodeReport>()(
  ['t',                            'op',                 'n', 'st',   'doc', 'note', 'rcpt'], [
  [earlier('11:42'),               'Приёмка по УПД',     480, 'wait', `ПТ-2213, ${PARTY.coffee}`, 'Ждём УПД поставщика с кодами', 'ПТ-2213'],
  [earlier('10:18', '11:42'),      SOLD,                 96,  'ok',   `Кассы кофеен, смена ${KSHIFTS[0].id}`, undefined, undefined],
  [earlier('18:05', '11:42', 1),   'Возврат в оборот',   1,   'ok',   'ВК-116, возврат покупателя', undefined, undefined],
  [earlier('14:30', '11:42', 1),   'Агрегация в короба', 144, 'ok',   'Импорт BeautyLab, 12 коробов', undefined, undefined],
  [earlier('09:12', '11:42', 1),   SOLD,                 1,   'err',  'Касса Тверская 12',
    'Код уже выведен из оборота: продажа заблокирована, кассир заменил упаковку', undefined],
]));

/** Shops whose tills ask for each code before the sale, and whether their local module is up to date. */
export const MARKING_SHOPS: { n: string; st: 'ok' | 'warn' }[] = [
  { n: 'Tarvik Café, Тверская 12',          st: 'ok' },
  { n: 'Tarvik Café, Мясницкая 24',         st: 'ok' },
  { n: 'Tarvik Café, Санкт-Петербург Мега', st: 'warn' },
  { n: 'Tarvik Retail, шоурум на Тверской', st: 'ok' },
];

/** What the marking system knows of a code. */
export interface CodeState {
  st: string;
  /** It may be sold. */
  ok: boolean;
  /** What bears it, and who has that. Of an unknown code there is nothing more to tell. */
  prod?: string;
  own?: string;
  /** The day on which it was sold. */
  sold?: Date;
  /** Best before. */
  until?: Date;
}

export const CODE_STATES: CodeState[] = daily(() => {
  const [sold, milk, water] = [-6, 11, 292].map((days) => addDays(today0(), days));
  return table<CodeState>()(
    ['st',                 'ok',  'prod',                'own',         'sold',    'until'], [
    ['В обороте',          true,  'Молоко 3,2% 1 л',     'Tarvik Café', undefined, milk],
    ['Выведен из оборота', false, 'Молоко 3,2% 1 л',     'продан',      sold,      milk],
    ['В обороте',          true,  'Вода питьевая 0,5 л', 'Tarvik Café', undefined, water],
    ['Не найден',          false, undefined,             undefined,     undefined, undefined],
  ]);
});
