import { table } from '#kit';

/** A kind of step: what it does in an automation, and how it looks there until it is renamed. */
export interface StepKind {
  type: 'trigger' | 'ai' | 'if' | 'action';
  icon: string;
  color: string;
  title: string;
  sub: string;
}

/** The kinds that can be added, by groups. No two have the same title. */
export const PALETTE = table<StepKind & { group: string }>()(
  ['group',    'type',    'icon',     'color',   'title',               'sub'], [
  ['Триггеры', 'trigger', 'store',    '#C2410C', 'Новый заказ',         'Яндекс Маркет, Ozon, WB, сайт'],
  ['Триггеры', 'trigger', 'clock',    '#C2410C', 'По расписанию',       'Каждый день в 09:00'],
  ['Триггеры', 'trigger', 'webhook',  '#C2410C', 'Вебхук',              'Событие из любой системы'],
  ['Триггеры', 'trigger', 'wallet',   '#C2410C', 'Оплата счёта',        'Банк или СБП'],
  ['AI',       'ai',      'spark',    '#3346F0', 'Спросить Mirel',      'Классификация, текст, решение'],
  ['AI',       'ai',      'file',     '#3346F0', 'Прочитать документ',  'PDF, скан, фото'],
  ['Логика',   'if',      'split',    '#334155', 'Условие',             'Если, иначе'],
  ['Логика',   'if',      'timer',    '#334155', 'Пауза',               'Подождать N минут'],
  ['Логика',   'if',      'check2',   '#334155', 'Согласование',        'Ждать решения человека'],
  ['Действия', 'action',  'contact',  '#0F766E', 'Создать сделку',      'CRM'],
  ['Действия', 'action',  'send',     '#0369A1', 'Сообщение',           'Telegram, WhatsApp, Slack'],
  ['Действия', 'action',  'mail',     '#0369A1', 'Письмо',              'Почта'],
  ['Действия', 'action',  'receipt',  '#6D28D9', 'Выставить счёт',      'Финансы и УПД по ЭДО'],
  ['Действия', 'action',  'package',  '#A16207', 'Действие на складе',  'ERP'],
  ['Действия', 'action',  'listtodo', '#15803D', 'Создать задачу',      'Проекты'],
  ['Действия', 'action',  'code',     '#475569', 'HTTP-запрос',         'Любой API'],
]);

/** Which step leads to which, with the answer that leads there where the first one decides. */
export type Edge = readonly [from: string, to: string, answer?: string];

/** A step of an automation, as somebody has placed and set it. */
export interface WorkflowStep extends StepKind {
  id: string;
  /** Its place among the steps with which every automation begins; one that was added has none. */
  col?: number;
  row?: number;
  /** Where its upper left corner is on the canvas. */
  x: number;
  y: number;
  /** What has been set for it, by field. */
  set: Record<string, string | undefined>;
}

/** What an automation does: its steps, and the lines between them. */
export interface Plan {
  nodes: readonly WorkflowStep[];
  edges: readonly Edge[];
}

/** The steps with which every automation begins. They stand in rows, in the middle or at one of the sides. */
export const WF_TPL = {
  nodes: table<StepKind & { id: string; col: number; row: number }>()(
    ['id', 'type',    'icon',    'color',   'title',                'sub',                             'col', 'row'], [
    ['n1', 'trigger', 'store',   '#C2410C', 'Новый заказ',          'Яндекс Маркет',                   0,     0],
    ['n2', 'ai',      'spark',   '#3346F0', 'AI: оценить заказ',    'Claude Sonnet, категория и риск', 0,     1],
    ['n3', 'if',      'split',   '#334155', 'Условие',              'Сумма больше 500 000 ₽',          0,     2],
    ['n4', 'action',  'contact', '#0F766E', 'Создать сделку',       'CRM, воронка B2B',                -1,    3],
    ['n5', 'action',  'send',    '#0369A1', 'Сообщение в Telegram', 'Канал #sales',                    1,     3],
    ['n6', 'action',  'package', '#A16207', 'Резерв на складе',     'ERP, склад Москва',               0,     4],
  ]),
  edges: [
    ['n1', 'n2'],
    ['n2', 'n3'],
    ['n3', 'n4', 'да'],
    ['n3', 'n5', 'нет'],
    ['n4', 'n6'],
    ['n5', 'n6'],
  ] satisfies Edge[],
};
