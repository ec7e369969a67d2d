import { HREV } from '#data';
import { daily, lastNDays, lastNMonths, walk } from '#kit';
import { bizCur } from '#shell';

/** The last twelve full months, and the holding's revenue and expenses in each, in roubles. */
export const LBL12 = daily(() => lastNMonths(13).slice(0, -1));
export const REV12 = [3.38, 3.41, 3.12, 3.25, 3.52, 3.66, 3.71, 3.94, 4.02, 4.11, 4.24, 4.3].map((n) => n * 1e9);
export const EXP12 = REV12.map((revenue, i) => revenue * (0.874 - 0.003 * i + 0.005 * (i % 3)));

/** The same for the last thirty days. */
export const LBL30 = daily(() => lastNDays(30));
export const REV30 = walk(30, 1.38e8, 0.18, 0.003, 9);
export const EXP30 = REV30.map((revenue, i) => revenue * (0.79 + 0.026 * ((7 * i) % 5)));

/** The part of the holding's revenue that the business on show brings in; 1 while the whole holding is shown. */
export const bizK = (): number => {
  const biz = bizCur();
  return biz ? biz.rev / (HREV() || 1) : 1;
};
