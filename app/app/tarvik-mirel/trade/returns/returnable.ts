import { type ClientReturn, quantities, RETC, type Sale, TAX } from '#data';
import { fmx } from '#kit';
import { xGet } from '#records';

/** Says it when more comes back of a sale than has been shipped and isn't in other returns. */
export function excess({
  id,
  sale,
  lines,
}: Pick<ClientReturn, 'sale' | 'lines'> & { id?: string }): string | undefined {
  const sold = xGet('sale', sale);
  if (!sold) return;
  const others = RETC.filter((r) => r.sale === sale && r.id !== id && r.st !== 'rej').flatMap((r) => r.lines);
  const [shipped, back] = [quantities(sold.lines), quantities(others)];
  for (const [n, q] of quantities(lines)) {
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
