/*
 * Checks how the time on duty is told from the check-in and the clock, where only Date is faked.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { gDur } from '#phone/apps/duty.ts';

afterEach(() => vi.useRealTimers());

// A clock time before the check-in counts as the next day: 20:04 to 04:00 is 7 h 56 min. Exactly
// 16 hours are still told, but one minute more, or no check-in, gives just that the shift goes on.
test.each([
  ['08:00', '13:07', '5 ч 7 мин'],
  ['08:00', '08:00', '0 ч 0 мин'],
  ['20:04', '04:00', '7 ч 56 мин'],
  ['08:00', '00:00', '16 ч 0 мин'],
  ['08:00', '00:01', 'идёт смена'],
  ['', '09:00', 'идёт смена'],
])('who checked in at "%s" has been on duty at %s for: %s', (since, now, duration) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`2026-10-14T${now}`) });
  expect(gDur(since)).toBe(duration);
});
