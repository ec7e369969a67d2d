import type { App } from '#data';
import { fnum, hashStr, type Tone, walk } from '#kit';

/** The share of sessions without a crash, in red where it is too low. */
export const withoutCrashes = ({ crash }: App): [name: string, value: string, tone?: Tone] => [
  'Без падений',
  crash === null ? '—' : `${fnum(crash, 2)}%`,
  crash !== null && crash < 99.5 ? 'err' : undefined,
];

export const ratingOf = ({ rating }: App): string => (rating === null ? '—' : fnum(rating, 1));

/** How many people have used it on each of the last thirty days, today last. */
export function dailyUsers({ id, dau }: App): number[] {
  const run = walk(30, 1, 0.08, 0.003, hashStr(id));
  return run.map((value) => Math.round((dau * value) / run.at(-1)!));
}
