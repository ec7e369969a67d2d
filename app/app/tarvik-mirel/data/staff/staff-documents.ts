import { daily, dateStr, table } from '#kit';
import { ME } from '../people.ts';

/** A document between the company and the user as its employee. */
export interface StaffDoc {
  id: string;
  t: string;
  kind: 'Ознакомиться' | 'Подписать ЭЦП' | 'Мой документ';
  /** A new one waits for the employee. */
  st: 'new' | 'done';
  d: string;
}

/** Who has dealt with which of the documents, by the ids of both, until the page closes. */
const settled = new Set<string>();
const keyOf = ({ id }: StaffDoc): string => `${ME.id} ${id}`;

export const HR_DOCS: StaffDoc[] = daily(() => table<StaffDoc>()(
  ['id',  't',                                            'kind',          'st',   'd'], [
  ['hd1', 'Приказ о графике работы в праздники',          'Ознакомиться',  'new',  dateStr(-1)],
  ['hd2', 'Политика информационной безопасности, ред. 3', 'Ознакомиться',  'new',  dateStr(-3)],
  ['hd3', 'Дополнительное соглашение о повышении оклада', 'Подписать ЭЦП', 'new',  dateStr(-2)],
  ['hd4', 'Трудовой договор',                             'Мой документ',  'done', '12 мар 2022'],
  ['hd5', 'Справка с места работы, на английском',        'Мой документ',  'done', dateStr(-1)],
]));

export const isSettled = (doc: StaffDoc): boolean => settled.has(keyOf(doc));

/** The user has read or signed it. */
export const settleDoc = (doc: StaffDoc) => settled.add(keyOf(doc));
