import { APP, isoDay } from '#kit';
import { dateOf, type When } from '../dates.ts';
import { type Norms, normsOf } from './by-year.ts';
import { KZ, type KzNorms } from './kazakhstan.ts';
import { RU, RU_DR, type RuNorms } from './russia.ts';

/** The country whose taxes this edition of the product counts with. */
export const REG = (): 'RU' | 'KZ' => (APP.region === 'RU' ? 'RU' : 'KZ');

export type RuYear = Norms<RuNorms> & {
  /** The yearly revenue above which the digital rouble has to be accepted on that day; null before the first stage. */
  dr: number | null;
  /** The next stage: its day and revenue. */
  drNext: readonly [from: string, revenue: number] | null;
};

/** The Russian norms in force on a day. */
export function ru(when?: When): RuYear {
  const day = isoDay(dateOf(when));
  return {
    ...normsOf(RU, when),
    dr: RU_DR.findLast(([from]) => from <= day)?.[1] ?? null,
    drNext: RU_DR.find(([from]) => from > day) ?? null,
  };
}

/** The Kazakh norms in force on a day. */
export const kz = (when?: When): Norms<KzNorms> => normsOf(KZ, when);
