import { fmx } from './numbers.ts';

/** The digits of a text, without anything between them. */
export const digits = (value: unknown): string => (value == null ? '' : String(value)).replace(/\D/g, '');

const FACTORS: Record<string, number> = { млрд: 1e9, млн: 1e6, тыс: 1e3, 'тыс.': 1e3, k: 1e3, к: 1e3 };

/** Reads a number as people type it: "1 234,5", "42 млн ₽", "15%". NaN when there is none. */
export function parseNum(value: unknown): number {
  if (typeof value === 'number') return value;
  const text = String(value ?? '')
    .toLowerCase()
    .replace(/\s|[₽$€%]/g, '')
    .replace(',', '.')
    .replace('−', '-');
  const word = /(?:млрд|млн|тыс\.?|k|к)$/.exec(text)?.[0] ?? '';
  return Number.parseFloat(text.slice(0, text.length - word.length)) * (FACTORS[word] ?? 1);
}

/** A number for an input: "1 234,56", or nothing. */
export const fmtInt = (value: unknown): string => {
  const number = value == null || value === '' ? Number.NaN : Number(value);
  return Number.isNaN(number) ? '' : fmx(number, 2);
};

/** Puts a Russian phone number into its mask, as far as it is typed: "+7 (916) 123-45-67". */
export function fmtPhone(text: string): string {
  const plus = text.trimStart().startsWith('+');
  let number = digits(text);
  if (!number) return plus ? '+' : '';
  if (!plus) {
    if (number[0] === '8') number = `7${number.slice(1)}`;
    else if (!(number.length === 11 && number[0] === '7')) number = `7${number}`;
  }
  const [code, first, second, third] = [
    number.slice(1, 4),
    number.slice(4, 7),
    number.slice(7, 9),
    number.slice(9, 11),
  ];
  let masked = '+7';
  if (code) masked += ` (${code}`;
  if (code.length === 3) masked += ')';
  if (first) masked += ` ${first}`;
  if (second) masked += `-${second}`;
  if (third) masked += `-${third}`;
  return masked;
}

/** Groups the digits of an account "40702 810 4 3800 0123456", or an IBAN by fours. */
export function fmtIban(text: string): string {
  const solid = text.replace(/\s/g, '').toUpperCase();
  if (!/^\d*$/.test(solid)) return (solid.slice(0, 34).match(/.{1,4}/g) ?? []).join(' ');
  return [solid.slice(0, 5), solid.slice(5, 8), solid.slice(8, 9), solid.slice(9, 13), solid.slice(13, 20)]
    .filter(Boolean)
    .join(' ');
}
