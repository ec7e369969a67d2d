/**
 * The one rounding of money: to kopecks or tiyns, halves away from zero. What is no number counts as 0.
 * Fifteen digits first, since 0.145 × 100 is stored as 14.4999…
 */
export function r2(value: unknown): number {
  const amount = Number(value);
  return (Math.sign(amount) * Math.round(Number((Math.abs(amount) * 100).toPrecision(15)))) / 100 || 0;
}
