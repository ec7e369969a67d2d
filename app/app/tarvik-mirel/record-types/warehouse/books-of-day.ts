import { WTASKS } from '#data';
import { isUntouched, whenLoaded, xGet } from '#records';
import { corrections } from '../stock/corrections.ts';

// A count of the demo data that nobody has begun compares with what the books say today.
whenLoaded(() => {
  const known = corrections();
  for (const r of WTASKS)
    if (r.kind === 'count' && isUntouched('wtask', r.id))
      r.lines = r.lines.map((line) => ({ ...line, q: xGet('sku', line.sku)?.qty ?? line.q, known: known.get(line.sku) }));
});
