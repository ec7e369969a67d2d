import { addDays, daily, dStore, monthDay, table, today0 } from '#kit';

/** A base of the outside accounting system, which keeps the statutory books. */
export interface AccountingBase {
  id: string;
  n: string;
  /** Whose books it keeps, where these aren't the holding's own. */
  org?: string;
  ver: string;
  format: string;
  st: 'on' | 'plan';
  /** The minutes between two exchanges. */
  every: number;
  /** The last day of the closed period: documents up to then can't change there any more. */
  lock: string;
  /** The documents sent today before the page was opened. */
  docs: number;
}

/** The last day before the month that is being closed, which is the one before during the first ten days. */
const closedUntil = (): string => dStore(monthDay(addDays(today0(), -10), 0, 0));

export const OC_BASES: AccountingBase[] = daily(() => table<AccountingBase>()(
  ['id', 'n',                                                    'ver',     'format',               'st',   'every', 'lock',        'docs', 'org'], [
  ['kz', '1С:Бухгалтерия 8 (ред. 3.0)',                          '3.0.180', 'EnterpriseData 1.16',  'on',   15,      closedUntil(), 1284, undefined],
  ['ru', '1С:Бухгалтерия для Казахстана 3.0 (Tarvik Mirel KZ)',  '3.0.48',  'EnterpriseData 1.16',  'plan', 15,      '',            0,
    'Сестринский холдинг Tarvik Group в Алматы: сверка расчётов внутри группы'],
]));
