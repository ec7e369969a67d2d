/*
 * Builds the list of documents exchanged with counterparties, and the labels and tones for their
 * states. Client names come from the deals and the landlord's from PARTY, so the rows repeat none
 * of them. Dates are offsets from the current day, worked out inside the daily callback along with
 * the month in the act's title.
 */
import { daily, dateStr, monthName, type Status, table } from '#kit';
import { PARTY } from '../parties.ts';
import { deal } from '../sales/deals.ts';

/** A document exchanged with a counterparty. */
export interface Doc {
  /**
   * Payments quote this number in their purpose: paymentFor('ДГ-119') finds ПП-1043 by that text,
   * so renumbering a contract here without changing the payment breaks the lookup.
   */
  id: string;
  n: string;
  /** The counterparty. */
  cp: string;
  type: string;
  st: 'sign' | 'signed' | 'sent' | 'review' | 'draft';
  /** 0 when the document names none. */
  sum: number;
  date: string;
}

export const DOC_ST: Status<Doc['st']>[] = [
  ['sign',   'Ждёт вашей подписи', 'warn'],
  ['signed', 'Подписан',           'ok'],
  ['sent',   'Отправлен',          'info'],
  ['review', 'На согласовании',    'acc'],
  ['draft',  'Черновик',           'mute'],
];

export const DOCS: Doc[] = daily(() => table<Doc>()(
  ['id',        'n',                                          'cp',              'type',            'st',     'sum',      'date'], [
  ['ДГ-118',    'Договор поставки №118',                      deal('D-1042').co, 'Договор',         'sign',   42_000_000, dateStr(-1)],
  ['АКТ-3021',  `Акт выполненных работ за ${monthName(-1)}`,  deal('D-1053').co, 'Акт',             'signed', 7_400_000,  dateStr(-6)],
  ['УПД-88412', 'УПД (счёт-фактура и передаточный документ)', deal('D-1057').co, 'УПД',             'sent',   44_000_000, dateStr(-4)],
  ['ДГ-119',    'Договор аренды Tarvik Café №4',              PARTY.landlord,    'Договор',         'sign',   86_400_000, dateStr(0)],
  ['ДС-12',     'Доп. соглашение к договору №97',             deal('D-1052').co, 'Доп. соглашение', 'review', 3_100_000,  dateStr(-2)],
  ['ДВ-207',    'Доверенность на получение груза',            deal('D-1048').co, 'Доверенность',    'signed', 0,          dateStr(-9)],
]));
