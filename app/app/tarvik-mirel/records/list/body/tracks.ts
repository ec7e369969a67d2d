import type { FieldType } from '../../descriptor/field.ts';
import type { ListColumn } from '../pipeline/columns.ts';

/** The width of columns whose values are all alike, and the least width of those that take the rest. */
const FIXED: Partial<Record<FieldType, number>> = { money: 112, number: 80, pct: 64, date: 100, bool: 72, range: 128 };
const LEAST: Partial<Record<FieldType, number>> = {
  select: 136,
  user: 184,
  biz: 168,
  ref: 152,
  phone: 152,
  email: 176,
  users: 96,
  lines: 184,
  check: 80,
};
const TICK = 44;
const ACTS = 64;

/**
 * The tracks that every row lays its cells out on. Columns whose values are all alike keep their width, the first takes
 * most of the rest. A column's head stays readable, with the mark of the sort beside it.
 */
export function tracksOf(columns: readonly ListColumn[]): string {
  let whole = TICK + ACTS;
  const tracks = columns.map(({ l, w, f }, i) => {
    const title = i === 0;
    const t = f?.t ?? 'text';
    const least = w ?? Math.max(title ? 220 : (FIXED[t] ?? LEAST[t] ?? 120), l.length * 6.6 + 30);
    whole += least;
    return FIXED[t] && !title ? `${least}px` : `minmax(${least}px, ${title ? 2 * least : least}fr)`;
  });
  return `--cols:${TICK}px ${tracks.join(' ')} ${ACTS}px;min-width:${whole}px`;
}
