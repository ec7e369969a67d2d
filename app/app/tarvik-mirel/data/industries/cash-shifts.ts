import { daily, dateStr, dayNo, type Status, table } from '#kit';
import { BIZ, type Biz } from '../businesses.ts';
import { sellerOf } from '../russia/companies.ts';
import { r2 } from '../taxes/rounding.ts';

/** The points of sale of the businesses that have several. */
export const KS_PTS = [
  'Tarvik Café, Москва, Садовая 9',
  'Tarvik Café, Мясницкая 24',
  'Tarvik Café, Санкт-Петербург Мега',
  'Tarvik Retail, шоурум на Тверской',
];

/** The points that are separate subdivisions of their legal entity, as its papers name them. */
export const PT_OP: Record<string, string | undefined> = {
  'Tarvik Café, Санкт-Петербург Мега': 'Обособленное подразделение в Санкт-Петербурге, КПП 780145001',
};

/** The point of sale with which any other business begins. */
export const firstPoint = ({ name, city }: Biz): string => `${name}, ${city}`;

/** The id of the business that a point of sale belongs to; `before` where that has another name by now. */
export function ptBiz(pt: string, before = 'cafe'): string {
  if (KS_PTS.includes(pt)) return pt.startsWith('Tarvik Retail') ? 'retail' : 'cafe';
  return BIZ.find((biz) => firstPoint(biz) === pt)?.id ?? before;
}

/** A cash shift of a point of sale, with what it has taken in roubles. */
export interface CashShift {
  id: string;
  /** The point of sale. */
  pt: string;
  /** The cashier's name. */
  who: string;
  date: string;
  /** The times at which it was opened and closed. */
  open: string;
  close: string;
  cash: number;
  card: number;
  sbp: number;
  /** Digital roubles. */
  dr: number;
  /** How many receipts. */
  chk: number;
  st: 'open' | 'closed';
  // What follows from the point and the payments:
  /** The id of the business. */
  biz: string;
  sum: number;
  /** The id of the legal entity that sells. */
  org: string;
  /** The subdivision with its code. */
  op?: string;
}

export const cafeShift = ({ biz }: CashShift): boolean => biz === 'cafe';

/**
 * Brings what follows from a shift's point and its payments up to date. Older versions have kept the payments by СБП as
 * `qr`, and knew of no digital roubles.
 */
export function ksNorm(r: CashShift & { qr?: unknown }): CashShift {
  r.biz = ptBiz(r.pt, r.biz);
  r.org = sellerOf(r.biz).id;
  r.op = PT_OP[r.pt];
  r.sbp ??= Number(r.qr);
  delete r.qr;
  for (const k of ['cash', 'card', 'sbp', 'dr', 'chk'] as const) r[k] ||= 0;
  r.sum = r2(r.cash + r.card + r.sbp + r.dr);
  return r;
}

export const KS_ST: Status<CashShift['st']>[] = [
  ['open',   'Открыта',          'acc'],
  ['closed', 'Закрыта, Z-отчёт', 'ok'],
];

/** The number that yesterday's shift of a point had while it was today's. On the first day there was none before. */
const before = (today: number, first: number): number => Math.max(dayNo(today, -1), first);

export const KSHIFTS: CashShift[] = daily(() => table<Omit<CashShift, 'dr' | 'sum' | 'org' | 'biz'>>()(
  ['id',                       'pt',      'who',               'date',      'open',  'close', 'cash', 'card',  'sbp',  'chk', 'st'], [
  [`КС-${dayNo(5120)}`,        KS_PTS[0], 'Дина Хасанова',     dateStr(0),  '08:00', '',      4200,   61_800,  23_400, 212,   'open'],
  [`КС-${dayNo(5119)}`,        KS_PTS[1], 'Ксения Лобачёва',   dateStr(0),  '08:00', '',      3100,   47_600,  19_800, 164,   'open'],
  [`КС-${dayNo(5118)}`,        KS_PTS[2], 'Артём Гусельников', dateStr(0),  '08:00', '',      2600,   38_900,  15_200, 131,   'open'],
  [`КС-${dayNo(5117)}`,        KS_PTS[3], 'Вера Тимошина',     dateStr(0),  '10:00', '',      0,      241_900, 86_400, 12,    'open'],
  [`КС-${before(5120, 5116)}`, KS_PTS[0], 'Дина Хасанова',     dateStr(-1), '07:00', '22:00', 3900,   64_300,  25_100, 224,   'closed'],
  [`КС-${before(5119, 5115)}`, KS_PTS[1], 'Ксения Лобачёва',   dateStr(-1), '08:00', '22:00', 2900,   49_800,  20_400, 171,   'closed'],
]).map((shift) => ksNorm({ ...shift, dr: 0, sum: 0, org: '', biz: '' })));
