import { expiryOf, type MedicineBatch } from '#data';
import { dDiff, hashStr, type Tone } from '#kit';
import { xRows } from '#records';

const TONE: Record<MedicineBatch['st'], Tone> = { ok: 'ok', soon: 'warn', expired: 'err' };

/** How urgent the expiry of a batch is today. */
export const expiryTone = (r: MedicineBatch): Tone => TONE[expiryOf(r)];

const inStock = (): MedicineBatch[] => xRows('batch').filter(({ q }) => q > 0);

/** The batch that the marking code of a pack belongs to. */
export function batchOf(code: string): MedicineBatch | undefined {
  const batches = inStock();
  return batches[hashStr(code) % batches.length];
}

const daysLeft = ({ exp }: MedicineBatch): number => dDiff(exp) ?? Infinity;

/** The batch of the same medicine that should be sold before this one, since it expires earlier. */
export const earlier = (r: MedicineBatch): MedicineBatch | undefined =>
  inStock()
    .filter((other) => other.n === r.n && expiryOf(other) !== 'expired' && daysLeft(other) < daysLeft(r))
    .sort((a, b) => daysLeft(a) - daysLeft(b))[0];

/** What has expired and still lies there. */
export const expiredStock = (): MedicineBatch[] => inStock().filter((r) => expiryOf(r) === 'expired');
