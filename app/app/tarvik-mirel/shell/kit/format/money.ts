import { APP } from '../state/edition.ts';
import { S } from '../state/state.ts';
import { fcomp, fmx, fnum, fsign } from './numbers.ts';

export interface Currency {
  /** The sign behind an amount. */
  s: string;
  /** Units of this currency for one rouble. */
  r: number;
  n: string;
}

export const CUR: Record<string, Currency> = {
  RUB: { s: '₽', r: 1, n: 'Рубль' },
  USD: { s: '$', r: 1 / 80, n: 'Доллар США' },
  EUR: { s: '€', r: 1 / 92, n: 'Евро' },
  KZT: { s: '₸', r: 6.4, n: 'Тенге' },
};

/**
 * An amount of roubles in the currency that the user has chosen to see:
 * short ("1,5 млн ₽"), or whole with `full` ("1 500 000 ₽").
 */
export function money(amount: number, options: { full?: boolean; sign?: boolean } = {}): string {
  const { s, r } = CUR[S.cur] ?? CUR[APP.cur];
  const value = amount * r;
  const plus = options.sign && value > 0 ? '+' : '';
  return `${plus}${options.full ? fmx(value, 0) : fcomp(value)}\u00a0${s}`;
}

/** An amount as people check it, to the last digit: kopecks count, where it has any. */
export const inFull = (amount: number): string =>
  Number.isInteger(amount) || S.cur !== APP.cur ? money(amount, { full: true }) : rub(amount);

/** An amount in a currency of its own, which stays so whatever the user has chosen to see: "1,24 млн $". */
export const moneyIn = (amount: number, currency: string, { full }: { full?: boolean } = {}): string =>
  `${full ? fmx(amount, 0) : fcomp(amount)}\u00a0${CUR[currency]?.s ?? currency}`;

/** An amount in a document, to the kopeck and in roubles, whatever currency the user has chosen to see elsewhere. */
export const rub = (amount: number): string => `${fnum(amount, 2).replace(/,00$/, '')}\u00a0₽`;

/** Roubles with a word for the magnitude from a million on. */
function inMillions(amount: number, decimals: number): string {
  const size = Math.abs(amount);
  if (size >= 1e9) return `${fmx(amount / 1e9, decimals)}\u00a0млрд\u00a0₽`;
  if (size >= 1e6) return `${fmx(amount / 1e6, decimals)}\u00a0млн\u00a0₽`;
  return RUB(amount);
}

// What the tax laws count is in roubles, whatever currency the user has chosen to see elsewhere.
/** Whole roubles: "27 093 ₽". */
export const RUB = (amount: number): string => `${fnum(amount || 0)}\u00a0₽`;
/** A limit or another norm, to the digit: "518,85 млн ₽". */
export const RUBN = (amount: number): string => inMillions(amount || 0, 2);
/** What a company has earned or pays, in short: "63 млн ₽". */
export const RUBS = (amount: number): string => inMillions(amount || 0, 1);

/** Values that are in dollars already and stay so. */
export const usd = (value: number, decimals = 2): string => `${fnum(value, decimals)}\u00a0$`;
export const usdc = (value: number): string => `${fcomp(value)}\u00a0$`;
export const usds = (value: number, decimals = 0): string => `${fsign(value, decimals)}\u00a0$`;
