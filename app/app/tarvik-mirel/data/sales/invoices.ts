import { daily, dateStr, type Status, table } from '#kit';
import { deal } from './deals.ts';

/** An invoice to a client. */
export interface Invoice {
  id: string;
  /** The client company. */
  cl: string;
  sum: number;
  date: string;
  due: string;
  st: 'wait' | 'overdue' | 'paid' | 'draft' | 'cancel';
}

export const INV_ST: Status<Invoice['st']>[] = [
  ['wait',    'Ожидает оплаты', 'warn'],
  ['overdue', 'Просрочен',      'err'],
  ['paid',    'Оплачен',        'ok'],
  ['draft',   'Черновик',       'mute'],
  ['cancel',  'Аннулирован',    'mute'],
];

export const INVOICES: Invoice[] = daily(() => table<Invoice>()(
  ['id',           'cl',              'sum',      'date',       'due',        'st'], [
  ['СЧ-2026-0912', deal('D-1042').co, 18_400_000, dateStr(-12), dateStr(2),   'wait'],
  ['СЧ-2026-0913', deal('D-1045').co, 9_800_000,  dateStr(-1),  dateStr(9),   'wait'],
  ['СЧ-2026-0907', deal('D-1057').co, 44_000_000, dateStr(-20), dateStr(-6),  'overdue'],
  ['СЧ-2026-0901', deal('D-1053').co, 3_700_000,  dateStr(-24), dateStr(-10), 'paid'],
  ['СЧ-2026-0898', deal('D-1052').co, 12_200_000, dateStr(-27), dateStr(-13), 'paid'],
  ['СЧ-2026-0895', deal('D-1047').co, 6_400_000,  dateStr(-30), dateStr(-16), 'paid'],
  ['СЧ-2026-0914', deal('D-1046').co, 11_500_000, dateStr(0),   dateStr(10),  'draft'],
  ['СЧ-2026-0889', deal('D-1043').co, 7_900_000,  dateStr(-35), dateStr(-21), 'overdue'],
]));
