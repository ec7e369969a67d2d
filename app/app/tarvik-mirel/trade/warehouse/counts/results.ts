import { type CountedItem, type StockCount, WOFFS, type WriteOff } from '#data';
import { dateStr, toast } from '#kit';
import { xCreate, xDelete, xGet } from '#records';
import { difference } from './differences.ts';

/** The documents about what a count has found. */
export const resultsOf = ({ id }: StockCount): WriteOff[] => WOFFS.filter(({ basis }) => basis === id);

/** Whether somebody has approved one of them already. */
export const isSettled = (r: StockCount): boolean => r.st === 'done' && resultsOf(r).some(({ st }) => st !== 'draft');

function line(item: CountedItem) {
  const { n, cost = 0 } = xGet('sku', item.sku) ?? { n: item.sku };
  return { n, q: Math.abs(difference(item)), p: cost, sku: item.sku };
}

/**
 * Drafts what makes the books agree with a count: the differences, since goods come and go after it. Returns what takes the
 * documents back.
 */
export function writeResults(r: StockCount, quiet?: boolean): () => void {
  const write = (kind: WriteOff['kind'], sign: 1 | -1): string | undefined => {
    const lines = r.items.filter((item) => difference(item) * sign > 0).map(line);
    if (lines.length) return xCreate('woff', { date: dateStr(0), kind, wh: r.wh, basis: r.id, lines, st: 'draft' }).id;
  };
  const missing = write('Списание недостач', -1);
  const surplus = write('Оприходование излишков', 1);
  const written = [missing && `списание ${missing}`, surplus && `оприходование ${surplus}`].filter(Boolean).join(', ');
  if (!quiet) toast(`Оформлено: ${written || 'без документов, расхождений нет'}. Утвердит начальник склада`);
  return () => void xDelete('woff', [missing, surplus], { quiet: true, spare: true });
}
