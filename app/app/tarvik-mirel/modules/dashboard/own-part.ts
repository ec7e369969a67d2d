import { balance } from '#data';
import { fmx, type KeyFigure, money } from '#kit';
import { bizK } from './series.ts';

type Said = Partial<KeyFigure> & Pick<KeyFigure, 'value'>;

/** The part of a sum of the holding that the business on show has, and what is said of it. One without revenue has none. */
export function ownPart(sum: number, about: (k: number) => Partial<KeyFigure>): Said {
  const k = bizK();
  return k ? { value: money(sum * k), ...about(k) } : { value: '—' };
}

/** The money on the accounts: roubles, and what there is in dollars, with a word on those. */
export const cash = (more = ''): Said =>
  ownPart(balance('RUB'), (k) => ({ dl: `и ${fmx((balance('USD') * k) / 1e6, 2)} млн $${more}` }));
