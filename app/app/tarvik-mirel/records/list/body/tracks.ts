import type { FieldType, Row } from '../../descriptor/field.ts';
import { xOpts } from '../../fields/options.ts';
import type { ListColumn } from '../pipeline/columns.ts';

/** The usual width of a column, by the kind of its values. */
const USUAL: Partial<Record<FieldType, number>> = {
  text: 160,
  money: 112,
  number: 92,
  pct: 68,
  date: 104,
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

/** What a cell holds beside its text, where short ones make the column narrower. */
const BESIDE: Partial<Record<FieldType, number>> = { text: 18, number: 32, user: 46, phone: 18, email: 18 };

const LETTER = 7.5;

/** So many records tell how long the texts of a column are. */
const SAMPLE = 200;
const MOST = 224;

/** The room for the values of a column: for its longest choice, within reason, or for its longest text, which may ask for more than is usual. */
function roomFor({ k, f }: ListColumn, rows: readonly Row[]): { usual: number; asked?: number } {
  // Choices with a tone are pills.
  if (f?.t === 'bool' || (f?.t === 'select' && typeof f.opts !== 'function'))
    return {
      usual: Math.min(MOST, Math.max(...xOpts(f).map(([, label, tone]) => LETTER * label.length + (tone ? 43 : 18)))),
    };
  const usual = (f && USUAL[f.t]) ?? 120;
  const beside = f && BESIDE[f.t];
  if (!beside) return { usual };
  const longest = Math.max(0, ...rows.slice(0, SAMPLE).map((r) => String(r[k] ?? '').length));
  const asked = LETTER * longest + beside;
  return { usual: Math.min(usual, asked), asked: Math.min(TITLE, asked) };
}

/** What names need at least. A first column that asks for less has none, and stays as narrow as the others. */
const NAME = 220;

const TICK = 44;
const ACTS = 60;
/** As wide as a long name. */
const TITLE = 340;

/**
 * The tracks that every row lays its cells out on. What is left goes to the first until it has
 * room for long names, and to those with long texts, then to all alike. A column's head stays readable, with the mark of the sort beside it.
 * In a narrow list the state comes second (table.css).
 */
export function tracksOf(columns: readonly ListColumn[], rows: readonly Row[]): string {
  let whole = TICK + ACTS;
  const tracks = columns.map((column, i) => {
    const title = i === 0;
    const { usual, asked = 0 } = roomFor(column, rows);
    const least = column.w ?? Math.max(title ? NAME : usual, column.l.length * 6.4 + 32);
    whole += least;
    return `minmax(${least}px, ${title && least >= NAME ? TITLE : Math.max(least, asked)}fr)`;
  });
  const all = (own: string[]) => `${TICK}px ${own.join(' ')} ${ACTS}px`;
  const at = columns.findIndex(({ state }) => state);
  const narrow = at > 1 ? [tracks[0], tracks[at], ...tracks.slice(1, at), ...tracks.slice(at + 1)] : tracks;
  return `--cols:${all(tracks)};--narrow:${all(narrow)};min-width:${whole}px`;
}
