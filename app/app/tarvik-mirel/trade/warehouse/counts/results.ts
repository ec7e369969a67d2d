import { type CountedItem, type StockCount, WOFFS, type WriteOff } from '#data';
import { dateStr, fmx, toast } from '#kit';
import { corrections, restOf } from '#record-types/stock/corrections.ts';
import { xCreate, xDelete, xGet } from '#records';
import { difference, differing } from './differences.ts';

/** The documents about what a count has found. */
export const resultsOf = ({ id }: StockCount): WriteOff[] => WOFFS.filter(({ basis }) => basis === id);

/** Whether somebody has approved one of them already. */
export const isSettled = (r: StockCount): boolean => r.st === 'done' && resultsOf(r).some(({ st }) => st !== 'draft');

/** What is left of each difference: other counts may have put the same right since then, or will. */
function unsettled({ items }: StockCount): { item: CountedItem; q: number }[] {
  const now = corrections(true);
  return items.flatMap((item) => {
    const q = restOf(difference(item), item, now);
    return q ? { item, q } : [];
  });
}

function line({ item: { sku }, q }: { item: CountedItem; q: number }) {
  const { n, cost = 0 } = xGet('sku', sku) ?? { n: sku };
  return { n, q: Math.abs(q), p: cost, sku };
}

/**
 * Drafts what makes the books agree with a count: the differences, since goods come and go after it. Returns what takes the
 * documents back.
 */
export function writeResults(r: StockCount, quiet?: boolean): () => void {
  const rest = unsettled(r);
  const write = (kind: WriteOff['kind'], sign: 1 | -1): string | undefined => {
    const lines = rest.filter(({ q }) => q * sign > 0).map(line);
    if (lines.length) return xCreate('woff', { date: dateStr(0), kind, wh: r.wh, basis: r.id, lines, st: 'draft' }).id;
  };
  const missing = write('Списание недостач', -1);
  const surplus = write('Оприходование излишков', 1);
  const written = [missing && `списание ${missing}`, surplus && `оприходование ${surplus}`].filter(Boolean).join(', ');
  const known = differing(r).length - rest.length;
  const others = known ? `, уже было оформлено расхождений: ${fmx(known)}` : written ? '' : ', расхождений нет';
  if (!quiet) toast(`Оформлено: ${written || 'без документов'}${others}. Утвердит начальник склада`);
  return () => void xDelete('woff', [missing, surplus], { quiet: true, spare: true });
}
