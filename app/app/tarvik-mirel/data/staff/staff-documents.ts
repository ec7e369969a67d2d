import { daily, dateStr, table } from '#kit';

/** A document between the company and the user as its employee. */
export interface StaffDoc {
  id: string;
  t: string;
  kind: 'Ознакомиться' | 'Подписать ЭЦП' | 'Мой документ';
  /** A new one waits for the employee. */
  st: 'new' | 'done';
  d: string;
}

export const HR_DOCS: StaffDoc[] = daily(() => table<StaffDoc>()(
  ['id',  't',                                            'kind',          'st',   'd'], [
  ['hd1', 'Приказ о графике работы в праздники',          'Ознакомиться',  'new',  dateStr(-1)],
  ['hd2', 'Политика информационной безопасности, ред. 3', 'Ознакомиться',  'new',  dateStr(-3)],
  ['hd3', 'Дополнительное соглашение о повышении оклада', 'Подписать ЭЦП', 'new',  dateStr(-2)],
  ['hd4', 'Трудовой договор',                             'Мой документ',  'done', '12 мар 2022'],
  ['hd5', 'Справка с места работы, на английском',        'Мой документ',  'done', dateStr(-1)],
]));
