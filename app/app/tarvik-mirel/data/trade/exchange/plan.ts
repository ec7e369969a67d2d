/*
 * Lists the kinds of objects that are exchanged with the accounting system, with the direction,
 * the side that prevails and the key for matching. The table gives what differs between the kinds,
 * and the step after it adds the id and the switch that they have in common.
 */
import { daily, type Status, table } from '#kit';

/** What is exchanged. */
export interface PlanEntry {
  /**
   * `op` and the place in the table, from `op0` to `op17`.
   */
  id: string;
  /**
   * The kind of objects, often several related ones that go together.
   */
  n: string;
  /**
   * Seen from this system: `out` goes to the accounting system, `in` comes from it.
   */
  dir: 'out' | 'in' | 'both';
  /** The system whose version holds. */
  master: string;
  /** By what the objects of both sides find each other. */
  key: string;
  /** How many were exchanged today. */
  today: number;
  /**
   * Whether this kind is exchanged; every entry starts with true.
   */
  on: boolean;
}

/**
 * The arrows in the labels point the same way as `dir`, with this system as the near side.
 */
export const OC_DIR: Status<PlanEntry['dir']>[] = [
  ['out',  '→ в 1С',        'info'],
  ['in',   '← из 1С',       'acc'],
  ['both', '⇄ обе стороны', 'ok'],
];

/**
 * The master goes with the direction: this system for all that is only sent, the accounting system
 * for all that is only received. Where both sides send, it has to be chosen, and for payment
 * orders and statements it is neither of them but the bank. A 0 in `today` just means that nothing
 * of the kind went over. The ids come from the order, so a row put in the middle shifts those
 * after it.
 */
export const OC_PLAN: PlanEntry[] = daily(() => table<PlanEntry>()(
  ['n',                                             'dir',  'master',       'key',                      'today'], [
  ['Контрагенты и реквизиты',                       'both', 'Tarvik Mirel', 'ИНН и КПП',                96],
  ['Договоры и соглашения',                         'both', 'Tarvik Mirel', 'Номер и дата',             14],
  ['Номенклатура и единицы',                        'out',  'Tarvik Mirel', 'Артикул, затем штрихкод',  22],
  ['Склады',                                        'both', 'Tarvik Mirel', 'Код склада',               0],
  ['Банковские счета',                              'in',   '1С',           'Расчётный счёт и БИК',     0],
  ['Статьи движения денег',                         'in',   '1С',           'Код статьи',               0],
  ['Реализации и УПД',                              'out',  'Tarvik Mirel', 'Номер документа',          41],
  ['Поступления и ДТ',                              'out',  'Tarvik Mirel', 'Номер документа',          18],
  ['Возвраты клиентов и поставщикам, УКД',          'out',  'Tarvik Mirel', 'Номер документа',          4],
  ['Перемещения и ЭТрН',                            'out',  'Tarvik Mirel', 'Номер документа',          6],
  ['Списания, оприходования, инвентаризации',       'out',  'Tarvik Mirel', 'Номер документа',          3],
  ['Отчёты о розничных продажах (кассовые смены)',  'out',  'Tarvik Mirel', 'Смена и касса',            12],
  ['Платёжные поручения и выписки',                 'both', 'Банк',         'Номер и дата платежа',     58],
  ['Кассовые ордера и авансовые отчёты',            'out',  'Tarvik Mirel', 'Номер документа',          9],
  ['Ручные проводки бухгалтера',                    'in',   '1С',           'Номер операции',           5],
  ['Основные средства и амортизация',               'in',   '1С',           'Инвентарный номер',        2],
  ['Зарплата сводно (из 1С:ЗУП)',                   'in',   '1С',           'Ведомость',                1],
  ['Закрытие месяца и дата запрета',                'in',   '1С',           'Период',                   1],
]).map((entry, i) => ({ id: `op${i}`, ...entry, on: true })));
