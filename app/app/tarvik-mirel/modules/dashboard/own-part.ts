import { balance } from '#data';
import { fmx, type KeyFigure, money } from '#kit';
import { bizCur } from '#shell';
import { bizK } from './series.ts';

type Said = Partial<KeyFigure> & Pick<KeyFigure, 'value'>;

/** The part of a sum of the holding that the business on show has, and what is said of it. One without revenue has none. */
export function ownPart(sum: number, about: (k: number) => Partial<KeyFigure>): Said {
  const k = bizK();
  return k ? { value: money(sum * k), ...about(k) } : { value: '—' };
}

const dollars = (k = 1): string => `и ${fmx((balance('USD') * k) / 1e6, 2)} млн $`;

/** The money on all accounts of the holding. */
export const cash = (): Said => ({ value: money(balance('RUB')), dl: dollars() });

/** The same for the business on show. It has no accounts of its own, so this is but a share. */
export const ownCash = (): Said =>
  ownPart(balance('RUB'), (k) => ({
    dl: `${dollars(k)} в валюте${bizCur() ? ': доля в деньгах холдинга' : ''}`,
  }));
