import type { AnyField, FieldType } from '../../descriptor/field.ts';
import { xOpts } from '../../fields/options.ts';
import type { ListColumn } from '../pipeline/columns.ts';

/** The least width of a column, by the kind of its values. */
const LEAST: Partial<Record<FieldType, number>> = {
  money: 112,
  number: 92,
  pct: 68,
  date: 104,
  bool: 72,
  range: 128,
  select: 104,
  user: 184,
  biz: 168,
  ref: 152,
  phone: 152,
  email: 176,
  users: 96,
  lines: 184,
  check: 80,
};
/** The room for the longest choice of a field, within reason. Those with a tone are pills. */
const MOST = 224;
const choiceRoom = (f: AnyField): number =>
  (f.t === 'select' && typeof f.opts !== 'function') || f.t === 'bool'
    ? Math.min(MOST, Math.max(...xOpts(f).map(([, label, tone]) => 7.7 * label.length + (tone ? 38 : 18))))
    : 0;

/** What names need at least. A first column that asks for less has none, and stays as narrow as the others. */
const NAME = 220;

const TICK = 44;
const ACTS = 60;
/** As wide as a long name. */
const TITLE = 340;

/**
 * The tracks that every row lays its cells out on. What is left goes to the first until it has
 * room for long names, then to all alike. A column's head stays readable, with the mark of the sort beside it.
 */
export function tracksOf(columns: readonly ListColumn[]): string {
  let whole = TICK + ACTS;
  const tracks = columns.map(({ l, w, f }, i) => {
    const title = i === 0;
    const usual = title ? NAME : (LEAST[f?.t ?? 'text'] ?? 120);
    const least = w ?? Math.max(usual, l.length * 6.4 + 32, f ? choiceRoom(f) : 0);
    whole += least;
    return `minmax(${least}px, ${title && least >= NAME ? TITLE : least}fr)`;
  });
  return `--cols:${TICK}px ${tracks.join(' ')} ${ACTS}px;min-width:${whole}px`;
}
