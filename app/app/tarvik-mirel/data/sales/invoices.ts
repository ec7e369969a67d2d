import { daily, dateStr, dDiff, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { deal } from './deals.ts';

/** An invoice to a client. */
export interface Invoice {
  id: string;
  /** The client company. */
  cl: string;
  /** The business that sells. */
  biz: string;
  lines: LineItem[];
  vat: string;
  /** The prices of the lines include VAT. */
  incl?: boolean;
  /** What has to be paid, with VAT. */
  sum: number;
  date: string;
  due: string;
  st: 'wait' | 'overdue' | 'paid' | 'part' | 'draft' | 'cancel';
  /** The deal that it bills. */
  deal?: string;
  /** The sale that it bills. */
  sale?: string;
  /** The shifts of lent workers whose hours it bills. */
  shifts?: string[];
  /** When money came last, and how much was paid in all. */
  paid?: string;
  payAmt?: number;
  /** The day and amount of a payment that comes in, until they are counted above. */
  payDay?: string;
  payNow?: number;
  cancelWhy?: string;
  /** The number of the transfer document (УПД), once there is one. */
  esf?: string;
  note?: string;
}

export const INV_ST: Status<Invoice['st']>[] = [
  ['wait',    'Ожидает оплаты',   'warn'],
  ['overdue', 'Просрочен',        'err'],
  ['paid',    'Оплачен',          'ok'],
  ['part',    'Оплачен частично', 'warn'],
  ['draft',   'Черновик',         'mute'],
  ['cancel',  'Аннулирован',      'mute'],
];

/** Their prices include VAT, at the rate of the legal entity behind the business. */
export const INVOICES: Invoice[] = daily(() => table<Invoice & { item: string }>()(
  ['id',           'cl',              'biz',       'item',                   'sum',      'vat', 'date',       'due',        'st',      'paid',       'deal',    'sale'], [
  ['СЧ-2026-0912', deal('D-1042').co, 'retail',    'Поставка по договору',   18_400_000, '22',  dateStr(-12), dateStr(2),   'wait',    undefined,    undefined, 'РТ-3303'],
  ['СЧ-2026-0913', deal('D-1045').co, 'tech',      'Услуги по договору',     9_800_000,  '22',  dateStr(-1),  dateStr(9),   'wait',    undefined,    'D-1045',  undefined],
  ['СЧ-2026-0907', deal('D-1057').co, 'logistics', 'Внедрение и настройка',  44_000_000, '0',   dateStr(-20), dateStr(-6),  'overdue', undefined,    'D-1057',  undefined],
  ['СЧ-2026-0901', deal('D-1053').co, 'media',     'Доставка грузов',        3_700_000,  '22',  dateStr(-24), dateStr(-10), 'paid',    dateStr(-11), 'D-1053',  undefined],
  ['СЧ-2026-0898', deal('D-1052').co, 'cafe',      'Рекламные услуги',       12_200_000, '5',   dateStr(-27), dateStr(-13), 'paid',    dateStr(0),   undefined, undefined],
  ['СЧ-2026-0895', deal('D-1047').co, 'retail',    'Поставка по договору',   6_400_000,  '22',  dateStr(-30), dateStr(-16), 'paid',    dateStr(-18), undefined, undefined],
  ['СЧ-2026-0914', deal('D-1046').co, 'tech',      'Услуги по договору',     11_500_000, '22',  dateStr(0),   dateStr(10),  'draft',   undefined,    undefined, undefined],
  ['СЧ-2026-0884', deal('D-1042').co, 'retail',    'Товары по договору',     9_600_000,  '22',  dateStr(-44), dateStr(-14), 'paid',    dateStr(-16), undefined, undefined],
  ['СЧ-2026-0871', deal('D-1042').co, 'retail',    'Товары по договору',     14_100_000, '22',  dateStr(-61), dateStr(-31), 'paid',    dateStr(-33), undefined, undefined],
  ['СЧ-2026-0889', deal('D-1043').co, 'logistics', 'Внедрение и настройка',  7_900_000,  '0',   dateStr(-35), dateStr(-21), 'overdue', undefined,    undefined, undefined],
]).map(({ item, ...invoice }) => ({ ...invoice, lines: [{ n: item, q: 1, p: invoice.sum }], incl: true, payAmt: invoice.paid ? invoice.sum : undefined })));

/** Whether money has come for it: all, or a part. */
export const isPaid = ({ st }: Invoice): boolean => st === 'paid' || st === 'part';

/** What the client still has to pay: all of it, or what a payment has left of it. */
export function owed({ st, sum, payAmt = 0 }: Invoice): number {
  if (st === 'part') return sum - payAmt;
  return st === 'wait' || st === 'overdue' ? sum : 0;
}

/** For how many days money has been missing since the last day to pay. */
export const daysLate = (r: Invoice): number => (owed(r) > 0 ? Math.max(0, -(dDiff(r.due) ?? 0)) : 0);

export const isOverdue = (r: Invoice): boolean => daysLate(r) > 0;

