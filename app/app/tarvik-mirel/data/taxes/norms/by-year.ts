import { last } from '#kit';
import { dateOf, type When } from '../dates.ts';

/** Norms by the year from which they hold; `pending` names those that come from a draft not yet adopted. */
export type NormsByYear<N> = Record<number, Partial<N> & { pending?: (keyof N)[] }>;

/** The norms in force in one year. */
export type Norms<N> = N & {
  /** What still comes from a draft. */
  pending: (keyof N)[];
  /** The year asked for. */
  year: number;
  /** The last year that changed a norm. */
  table: number;
  /** The year lies before the first known one, whose norms stand in for it. */
  early: boolean;
};

export function normsOf<N extends object>(table: NormsByYear<N>, when?: When): Norms<N> {
  const year = dateOf(when).getFullYear();
  const known = Object.keys(table).map(Number);
  const merged = known.filter((from) => from <= year || from === known[0]);
  const pending = new Set<keyof N>();
  for (const from of merged) {
    for (const key in table[from]) pending.delete(key as keyof N);
    for (const key of table[from].pending ?? []) pending.add(key);
  }
  return {
    ...(Object.assign({}, ...merged.map((from) => table[from])) as N),
    pending: [...pending],
    year,
    table: last(merged)!,
    early: year < known[0],
  };
}
