import type { AnyField, FieldType } from '../../descriptor/field.ts';
import { xOpts } from '../../fields/options.ts';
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
/** The room for the longest choice of a field, within reason. */
const MOST = 224;
const choiceRoom = (f: AnyField): number =>
  (f.t === 'select' && typeof f.opts !== 'function') || f.t === 'bool'
    ? Math.min(MOST, 44 + 6.6 * Math.max(0, ...xOpts(f).map(([, label]) => label.length)))
    : 0;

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
    const usual = title ? 220 : (FIXED[t] ?? LEAST[t] ?? 120);
    const least = w ?? Math.max(usual, l.length * 6.6 + 30, f ? choiceRoom(f) : 0);
    whole += least;
    return FIXED[t] && !title ? `${least}px` : `minmax(${least}px, ${title ? 2 * least : least}fr)`;
  });
  return `--cols:${TICK}px ${tracks.join(' ')} ${ACTS}px;min-width:${whole}px`;
}
