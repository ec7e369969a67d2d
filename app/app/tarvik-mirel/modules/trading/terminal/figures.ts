import { type Exit, MKT } from '#data';
import { fmx, fnum } from '#kit';

/** A number with that many decimals, or with more where it would be another number without them. */
export function exact(value: number, decimals: number): string {
  const isEnough = Number(value.toFixed(decimals)) === Number(value.toFixed(8));
  return isEnough ? fnum(value, decimals) : fmx(value, 8);
}

/** A quantity: small ones have decimals. */
export const quantity = (value: number, decimals = 2): string => exact(value, value < 10 ? decimals : 0);

/** At which prices a position closes by itself. */
export const exitText = (k: string, { tp, sl }: Exit = {}): string[] => [
  ...(tp ? [`TP ${exact(tp, MKT[k].dec)}`] : []),
  ...(sl ? [`SL ${exact(sl, MKT[k].dec)}`] : []),
];
