import type { App } from '#data';
import { fnum, type Tone } from '#kit';

/** The share of sessions without a crash, in red where it is too low. */
export const withoutCrashes = ({ crash }: App): [name: string, value: string, tone?: Tone] => [
  'Без падений',
  crash === null ? '—' : `${fnum(crash, 2)}%`,
  crash !== null && crash < 99.5 ? 'err' : undefined,
];

export const ratingOf = ({ rating }: App): string => (rating === null ? '—' : fnum(rating, 1));
