import { BIZ, type Biz } from '#data';
import { LBL12 } from '../dashboard/series.ts';

/** What a business has earned in each month of `LBL12`, in roubles. One that has just begun has earned nothing. */
export function BIZ_REV12(biz: Biz): number[] {
  const place = BIZ.indexOf(biz);
  return LBL12.map((_, month) => biz.rev * (0.78 + 0.02 * month) * (1 + (((place * month) % 4) - 1.5) * 0.02));
}
