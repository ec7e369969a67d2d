import { daily, everyDay, minutesAgo } from '#kit';
import { CO } from '../../sales/companies.ts';
import { SALES } from '../sales.ts';

/** What went over in one exchange. */
export interface ExchangePackage {
  id: string;
  at: number;
  /** How many objects were sent, and how many received. */
  out: number;
  in: number;
  /** Something couldn't be exchanged. */
  err: boolean;
  /** In seconds. */
  dur: number;
}

/** The newest first. */
export const OC_LOG: ExchangePackage[] = daily(() => everyDay(Array.from({ length: 14 }, (_, i) => ({
  id: `П-${18452 - i}`,
  at: minutesAgo(2 + 15 * i),
  out: 20 + ((37 * i) % 41),
  in: (7 * i) % 6,
  err: i === 3 || i === 8,
  dur: 1.2 + ((13 * i) % 9) / 10,
}))));

const [{ id, cp, lines: [line] }] = SALES.filter((sale) => sale.id === 'РТ-3303');

/** The sale that the files of all packages tell of, as it went over. */
export const OC_SALE = { id, cp, inn: CO.find(({ n }) => n === cp)!.bin, sku: line.sku, q: line.q };
