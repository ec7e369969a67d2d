import { minuteNow, tmMin } from '#records';

const DAY = 24 * 60;

/** So many minutes somebody may be on duty. Who seems to be there longer has no time to show. */
const LONGEST = 16 * 60;

/** How long somebody has been on duty who checked in at that time of day: "5 ч 12 мин". A night goes on after midnight. */
export function gDur(since: string): string {
  const start = tmMin(since);
  const minutes = start === undefined ? Infinity : (minuteNow() - start + DAY) % DAY;
  return minutes > LONGEST ? 'идёт смена' : `${Math.floor(minutes / 60)} ч ${minutes % 60} мин`;
}
