import { GPOSTS, type GuardPost, type GuardShift, type Patrol, type Person, person, type Visitor } from '#data';
import { dDiff } from '#kit';
import { isPast } from '#record-types/guard/patrol.ts';
import { shiftNow } from '#record-types/guard/shift.ts';
import { momentOf, xGet, xRows } from '#records';
import { aMe } from '../../shell/apps.ts';

/** Whose day it is, by name. */
export const gMe = (): string => aMe('guard').name;

/** The shifts or rounds among these that are theirs. */
export function mine<R extends { who: string }>(rows: readonly R[]): R[] {
  const name = gMe();
  return rows.filter(({ who }) => who === name);
}

export const gShift = (): GuardShift | undefined => shiftNow(mine(xRows('gshift')));

/** The post of that shift. Whoever has none stands in for the guard at the reception. */
export const gPost = (): GuardPost | undefined =>
  xGet('gpost', gShift()?.post) ?? xGet('gpost', 'ПОСТ-03') ?? GPOSTS[0];

/** Who leads the guards' shift, unless the user does. */
export function gSenior(): Person | undefined {
  const senior = person('u34');
  return senior.name === gMe() ? undefined : senior;
}

/** The round that is walked now, or else the next one of today, or the last. A late evening's can still begin after midnight. */
export function gPatrol(): Patrol | undefined {
  const today = mine(xRows('patrol'))
    .filter((r) => Number(dDiff(r.at)) <= 0 && !isPast(r))
    .sort((a, b) => momentOf(a.at)! - momentOf(b.at)!);
  return today.find(({ st }) => st === 'run') ?? today.find(({ st }) => st === 'plan') ?? today.at(-1);
}

/** Tells the guests who are to come to the guard's own site. */
export function comesHere(): (guest: Visitor) => boolean {
  const { obj: site = '' } = gPost() ?? {};
  return ({ obj }) => !!obj && site.startsWith(obj);
}

/** "в 17:00" */
export const startOf = ({ at }: Patrol): string => at.replace('сегодня, ', 'в ');
