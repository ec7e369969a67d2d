import { daysLeft, expiryOf, type MedicineBatch, PH_ST } from '#data';
import { hashStr, type Tone } from '#kit';
import { xRows } from '#records';

/** How urgent the expiry of a batch is today. */
export const expiryTone = (r: MedicineBatch): Tone => PH_ST.find(([st]) => st === expiryOf(r))?.[2] ?? 'ok';

const inStock = (): MedicineBatch[] => xRows('batch').filter(({ q }) => q > 0);

/** The batch that the marking code of a pack belongs to. */
export function batchOf(code: string): MedicineBatch | undefined {
  const batches = inStock();
  return batches[hashStr(code) % batches.length];
}

/** The batch of the same medicine that should be sold before this one, since it expires earlier. */
export const soldBefore = (r: MedicineBatch): MedicineBatch | undefined =>
  inStock()
    .filter((other) => other.n === r.n && expiryOf(other) !== 'expired' && daysLeft(other) < daysLeft(r))
    .sort((a, b) => daysLeft(a) - daysLeft(b))[0];

/** What has expired and still lies there. */
export const expiredStock = (): MedicineBatch[] => inStock().filter((r) => expiryOf(r) === 'expired');
