import { digits, rnd } from '#kit';

const TEN = [2, 4, 10, 3, 5, 9, 4, 6, 8];
const ELEVENTH = [7, ...TEN];
const TWELFTH = [3, ...ELEVENTH];

/** The control digit that the weights give for the digits in front of it. */
export const binCheck = (number: string, weights: readonly number[]): number =>
  (weights.reduce((sum, weight, i) => sum + weight * Number(number[i]), 0) % 11) % 10;

/** Whether it is a valid taxpayer number: 10 digits of an organisation, or 12 of a person. */
export function innOk(text: unknown): boolean {
  const n = digits(text);
  if (n.length === 10) return binCheck(n, TEN) === Number(n[9]);
  return n.length === 12 && binCheck(n, ELEVENTH) === Number(n[10]) && binCheck(n, TWELFTH) === Number(n[11]);
}
export const binOk = innOk;

/** A valid demo taxpayer number of a Moscow tax office, the same for the same seed. */
export function mkBin(seed: number, length = 10): string {
  const next = rnd(seed + 7);
  let n = `77${String(1 + Math.floor(next() * 51)).padStart(2, '0')}`;
  while (n.length < (length === 12 ? 10 : 9)) n += Math.floor(next() * 10);
  if (length !== 12) return n + binCheck(n, TEN);
  n += binCheck(n, ELEVENTH);
  return n + binCheck(n, TWELFTH);
}
