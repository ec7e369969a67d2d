import { plural, toast, today0 } from '#kit';
import { guard, type RowOf, xLog, xMeta, xRedraw } from '#records';

type Noted = 'deal' | 'invoice';

/**
 * Writes into the history of records what has been done with them, unless it says so already, or has since that moment.
 * Returns those where it is new.
 */
export function noteOnce<T extends Noted>(type: T, rows: readonly RowOf<T>[], text: string, since = 0): RowOf<T>[] {
  const fresh = rows.filter(({ id }) => !xMeta(type, id).h.some((entry) => entry.text === text && entry.at >= since));
  for (const { id } of fresh) xLog(type, id, text);
  xRedraw();
  return fresh;
}

interface Reminder<T extends Noted> {
  type: T;
  rows(): RowOf<T>[];
  /** What the history says then. */
  text: string;
  /** Who is reminded, and what such people are called. */
  who(r: RowOf<T>): string;
  whom: readonly [one: string, many: string];
  /** What there is to say when nobody has to be reminded. */
  none: string;
}

/** Reminds people of records, once a day. */
export function remind<T extends Noted>({ type, rows, text, who, whom: [one, many], none }: Reminder<T>): void {
  if (!guard(type, 'edit')) return;
  const late = rows();
  const people = new Set(noteOnce(type, late, text, today0().getTime()).map(who)).size;
  if (people) toast(`Напоминания отправлены ${people} ${plural(people, one, many, many)}`);
  else toast(late.length ? 'Сегодня уже напомнили всем' : none, 'info');
}
