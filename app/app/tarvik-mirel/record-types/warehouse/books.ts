import { TAX, type TaskLine, WTASKS } from '#data';
import { isUntouched, whenLoaded, xGet } from '#records';
import { corrections } from '../stock/corrections.ts';

/** A line of a count with what the books say by now: what has come or gone since the last look at them is no difference. */
export function withBooks(line: TaskLine, known = corrections()): TaskLine {
  const stock = xGet('sku', line.sku)?.qty;
  if (stock === undefined) return line;
  // What was planned as other work says nothing of them.
  const before = line.stock ?? (line.f === null ? stock : line.q);
  return { ...line, q: Math.max(0, TAX.r2(line.q + stock - before)), stock, known: known.get(line.sku) };
}

// A count of the demo data that nobody has begun follows the books from day to day.
whenLoaded(() => {
  const known = corrections();
  for (const r of WTASKS) if (r.kind === 'count' && isUntouched('wtask', r.id)) r.lines = r.lines.map((line) => withBooks(line, known));
});
