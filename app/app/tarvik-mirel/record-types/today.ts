import { dateStr, dDiff, parseRu } from '#kit';
import { type Change, isChanged, minuteNow, tmMin } from '#records';

/** Whether a pass, a shift or a booking is dated today. */
export const isToday = ({ date }: { date: string }): boolean => dDiff(date) === 0;

/** Whether a day is one of this month. */
export function isThisMonth(date: string | undefined): boolean {
  const [day, now] = [parseRu(date), new Date()];
  return day?.getMonth() === now.getMonth() && day.getFullYear() === now.getFullYear();
}

/** The days that schedules offer, counted from today. */
export const nearDays = () =>
  [
    [-1, 'Вчера'],
    [0, 'Сегодня'],
    [1, 'Завтра'],
    [2, dateStr(2)],
  ] as const;

/** Whether a day or moment lies before today. */
export const isOver = (date: unknown): boolean => (dDiff(date) ?? 0) < 0;

/** Whether a change has just put off a last day that was over: `isPutOff(changes, 'end')`. */
export function isPutOff(changes: readonly Change[], key: string): boolean {
  const change = changes.find(({ k }) => k === key);
  return isOver(change?.from) && !isOver(change?.to);
}

/**
 * Notes whether people themselves have ended a record, and tells whether it goes on now: only what had run out by itself
 * does, once its last day is put off.
 */
export function goesOn<R extends { st: string; end: string; stopped?: boolean }>(
  r: R,
  changes: readonly Change[],
  ended: R['st'],
): boolean {
  if (isChanged(changes, 'st')) r.stopped = r.st === ended && !isOver(r.end);
  return r.st === ended && !r.stopped && isPutOff(changes, 'end');
}

/** What is said of such a day where somebody plans something. */
export const pastDayMsg = (date: string): string | undefined => (isOver(date) ? 'Этот день уже прошёл' : undefined);

/** Whether a shift is dated today, or has begun last night and isn't over yet. */
export function isCurrent({ date, from, to }: { date: string; from: string; to: string }): boolean {
  const away = dDiff(date);
  if (away !== -1) return away === 0;
  const [start = 0, end = 0] = [tmMin(from), tmMin(to)];
  return end <= start && minuteNow() < end;
}

/** Whether a shift is over. The end of a night is on the next day. */
export function hasEnded({ date, from, to }: { date: string; from: string; to: string }): boolean {
  const [start = 0, end = 0] = [tmMin(from), tmMin(to)];
  const away = (dDiff(date) ?? Infinity) + (end <= start ? 1 : 0);
  return away < 0 || (away === 0 && minuteNow() >= end);
}

/** The shifts that go on or are still to come, the next first. */
export const ahead = <R extends { date: string; from: string; to: string }>(shifts: readonly R[]): R[] =>
  shifts.filter((r) => isCurrent(r) || (dDiff(r.date) ?? -1) >= 0).sort((a, b) => dDiff(a.date)! - dDiff(b.date)!);

/** What has got a new day is planned again, although its former day had left it with that status. */
export function planAnew(r: { date: string; st: string }, changes: Change[], left: string): void {
  if (r.st !== left || !isChanged(changes, 'date') || isChanged(changes, 'st') || isOver(r.date)) return;
  changes.push({ k: 'st', from: left, to: 'plan' });
  r.st = 'plan';
}

/** So many minutes after the beginning of a shift, people are still on time. */
const GRACE = 10;

/** Whether somebody who comes to a shift at that time of day is late. */
export const comesLate = (r: { date: string; from: string }, time: string): boolean =>
  !isToday(r) || tmMin(time)! > (tmMin(r.from) ?? Infinity) + GRACE;
