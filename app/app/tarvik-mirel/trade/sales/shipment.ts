import { type LineItem, type Sale, TAX } from '#data';
import { dateStr, toast } from '#kit';
import { unask } from '#record-types/approvals/ask.ts';
import { leaving, short } from '#record-types/stock/goods.ts';
import { xAudit, xCreate, xDelete, xGet, xSetStatus, xUpdate } from '#records';
import { invoiceOf } from './billing.ts';
import { numberFor } from './transfer-document.ts';

/** Divides lines into what can leave now, and what has to wait for more of the goods that are `scarce`. */
export function divideLines(
  lines: readonly LineItem[],
  scarce: Map<string, number>,
): [now: LineItem[], later: LineItem[]] {
  const now: LineItem[] = [];
  const later: LineItem[] = [];
  for (const line of lines) {
    const left = scarce.get(line.n) ?? line.q;
    const q = Math.min(line.q, left);
    if (scarce.has(line.n)) scarce.set(line.n, TAX.r2(left - q));
    if (q > 0) now.push({ ...line, q });
    if (line.q > q) later.push({ ...line, q: TAX.r2(line.q - q) });
  }
  return [now, later];
}

/** The same for a sale, by what its warehouse can give. */
export const divide = ({ wh, lines }: Sale) =>
  divideLines(lines, new Map(short(wh, lines).map(({ n, has }) => [n, has])));

/** A draft for what the warehouse hasn't got yet, on the same terms. */
function reserve({ cp, ord, agree, wh, vat, incl, doc, mgr, exc }: Sale, lines: LineItem[]): string {
  const date = dateStr(0);
  return xCreate('sale', { date, cp, ord, agree, wh, lines, vat, incl, doc, mgr, exc }, { silent: true }).id;
}

/**
 * What a sale holds once these lines have left, and those for `later` wait in a draft. Of goods that the warehouse hasn't got,
 * its stock gives what there is.
 */
export const onItsWay = (sale: Sale, lines: LineItem[], later: LineItem[] = []) => ({
  date: dateStr(0),
  lines,
  goods: leaving(sale.wh, lines),
  edo: 'sent' as const,
  esf: numberFor(sale),
  inv: invoiceOf(sale)?.id,
  rest: later.length ? reserve(sale, later) : undefined,
});

/**
 * Ships what the warehouse has of a sale, and leaves the rest in a new draft. Whoever calls it has asked before about credit
 * and stock, and whether the user may. With nothing in stock, nothing happens.
 */
export function ship(sale: Sale): void {
  const [lines, later] = divide(sale);
  if (lines.length) xSetStatus('sale', sale.id, 'ship', { may: true, extra: onItsWay(sale, lines, later) });
}

/** What follows once the goods have left. Returns what takes it back. */
export function shipped({ id, cp, esf, inv, rest }: Sale, quiet?: boolean): () => void {
  xAudit('Отгрузил по реализации', `${id}, ${cp}`);
  if (!quiet)
    toast(`Отгружено: УПД № ${esf} отправлен покупателю через Контур.Диадок, транспортная накладная — водителю`);
  // The invoice of an order that comes in parts goes on naming the first one.
  const isFirst = inv && !xGet('invoice', inv)?.sale;
  if (isFirst) xUpdate('invoice', inv, { sale: id });
  // The client may have paid before anybody decided about an exception.
  const askAgain = unask(id);
  return () => {
    askAgain?.();
    if (isFirst) xUpdate('invoice', inv, { sale: undefined });
    if (rest) xDelete('sale', rest, { quiet: true, spare: true });
  };
}
