import { type ClientReturn, type LineItem, RETC, type Sale, TAX } from '#data';
import { fmx } from '#kit';
import { xGet } from '#records';

/** How much there is of each item in lines. */
function amounts(lines: readonly LineItem[]): Map<string, number> {
  const all = new Map<string, number>();
  for (const { n, q } of lines) all.set(n, TAX.r2((all.get(n) ?? 0) + q));
  return all;
}

/** Says it when more comes back of a sale than has been shipped and isn't in other returns. */
export function excess({
  id,
  sale,
  lines,
}: Pick<ClientReturn, 'sale' | 'lines'> & { id?: string }): string | undefined {
  const sold = xGet('sale', sale);
  if (!sold) return;
  const others = RETC.filter((r) => r.sale === sale && r.id !== id && r.st !== 'rej').flatMap((r) => r.lines);
  const [shipped, back] = [amounts(sold.lines), amounts(others)];
  for (const [n, q] of amounts(lines)) {
    const left = TAX.r2((shipped.get(n) ?? 0) - (back.get(n) ?? 0));
    if (q > left)
      return left > 0 ? `${n}: вернуть можно не больше ${fmx(left, 2)}` : `${n}: по ${sale} возвращать нечего`;
  }
}

/** What a return of a sale begins with: one piece of the first item that can still come back. */
export function returnOf({ id, cp, wh, lines }: Sale): Partial<ClientReturn> {
  const pieces = lines.map((line) => ({ ...line, q: 1 }));
  const first = pieces.find((piece) => !excess({ sale: id, lines: [piece] })) ?? pieces[0];
  return { sale: id, cp, wh, lines: [first] };
}
