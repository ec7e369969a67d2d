import { S } from '#kit';
import { idOf, type Row, xSeen } from '#records';
import { mBack, mReplace, type Place } from '../shell/navigation.ts';

/** Whether a screen is a record's card, or the short one that some types have. */
const isAbout = ({ screen, p }: Place, type: string, id: string): boolean =>
  screen === 'xd' ? p === `${type}|${id}` : screen === type && p === id;

/** The record whose screen was drawn last. */
let last: { type: string; id: string; r: Row } | undefined;

/**
 * Runs after the screen of a record is drawn. One that is deleted or becomes somebody else's while it is there takes that
 * along, and those about it on the way back; one that gets another id stays.
 */
export function goWith(type: string, id: string): void {
  const r = xSeen(type, id) as Row | null;
  const before = last;
  last = r ? { type, id, r } : undefined;
  if (r || before?.type !== type || before.id !== id) return;
  const now = idOf(type, before.r);
  const { screen, stack } = S.m;
  if (xSeen(type, now) === before.r) mReplace(screen, screen === 'xd' ? `${type}|${now}` : now);
  else {
    S.m.stack = stack.filter((place) => !isAbout(place, type, id));
    mBack();
  }
}
