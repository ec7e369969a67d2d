import { fmx } from './numbers.ts';

/** The digits of a text, without anything between them. */
export const digits = (value: unknown): string => (value == null ? '' : String(value)).replace(/\D/g, '');

/** Thousands stand in groups when that can't be read in two ways: a single point or comma is the decimal sign. */
const GROUPS = String.raw`(?:[\s'’]\d{3})+(?:[.,]\d*)?|(?:\.\d{3})+,\d*|(?:,\d{3})+\.\d*|(?:\.\d{3}){2,}|(?:,\d{3}){2,}`;

/** How numbers and the words for their magnitude are written, for expressions that look for them in a text. */
export const NUMBER = String.raw`(?:(?!0)\d{1,3}(?:${GROUPS})|\d+(?:[.,]\d*)?|[.,]\d+)`;
export const MAGNITUDE = String.raw`(?:трлн|триллион(?:а|ов)?|млрд|миллиард(?:а|ов)?|млн|миллион(?:а|ов)?|тыс|тысяч[аиу]?)\.?`;

/** How many, as people write it: "два миллиона", "через две недели". */
export const FEW: Record<string, number> = {
  два: 2,
  две: 2,
  три: 3,
  четыре: 4,
  пять: 5,
  шесть: 6,
  семь: 7,
  восемь: 8,
  девять: 9,
  десять: 10,
};
const COUNTS: Record<string, number> = { пол: 0.5, полтора: 1.5, полторы: 1.5, ...FEW };

/** What stands for the number before a magnitude: "полтора миллиона", "полмиллиона", or nothing in "миллион". */
export const COUNTED = String.raw`(?:(?:полтор[аы]|${Object.keys(FEW).join('|')})\s+|пол\s?)(?=${MAGNITUDE})|(?=(?:тысяч[ау]|миллион|миллиард|триллион)(?![а-яё]))`;
const IN_WORDS = new RegExp(`^(?:${COUNTED})`);

/** The powers of ten that the words begin with. */
const POWERS = { трлн: 12, триллион: 12, млрд: 9, миллиард: 9, млн: 6, миллион: 6, т: 3, к: 3, k: 3 };

const UNIT = String.raw`[₽$€%]|руб(?:\.|л[ьяей]+)?|р\.?|rub|процент(?:а|ов)?`;

const TYPED = new RegExp(
  String.raw`^([-−–+]?)(?:\s*[₽$€])?\s*(${NUMBER})(?:e([-+]?\d+))?(?:\s*(${MAGNITUDE}|[кk]|т\.?(?=\s*р)))?(?:\s*(?:${UNIT}))?$`,
);

/** Reads a number as people type it: "1 234,5", "42 млн ₽", "15%". NaN unless that is all that the text says. */
export function parseNum(value: unknown): number {
  if (typeof value === 'number') return value;
  const [, sign, number, power = 0, word] =
    TYPED.exec(
      String(value ?? '')
        .trim()
        .toLowerCase()
        .replace(IN_WORDS, (word) => `${COUNTS[word.trim()] ?? 1} `),
    ) ?? [];
  if (!number) return Number.NaN;
  const parts = number.replace(/[\s'’]/g, '').split(/[.,]/);
  const isWhole = parts.length > 2 && !(number.includes('.') && number.includes(','));
  const decimals = isWhole || parts.length === 1 ? '' : `.${parts.pop()}`;
  const magnitude = word ? Object.entries(POWERS).find(([start]) => word.startsWith(start))![1] : 0;
  // Put together as a text, since 2.3 times a million is a little less than 2 300 000.
  const size = Number(`${parts.join('')}${decimals}e${Number(power) + magnitude}`);
  return sign && sign !== '+' ? -size : size;
}

const THOUSANDS = new RegExp(String.raw`^([^\d.,]*[1-9]\d{0,2})([.,])(\d{3}\s*(?:${UNIT})?)$`);

/**
 * `parseNum` for roubles. Those have no thousandths: "850.000" is 850 000, and what "850,000" is can't be told. Dollars are
 * something else.
 */
export function parseMoney(value: unknown): number {
  if (/[$€%]/.test(String(value))) return Number.NaN;
  const [, start, sign, rest] = THOUSANDS.exec(String(value).trim().toLowerCase()) ?? [];
  if (!sign) return parseNum(value);
  return sign === '.' ? parseNum(start + rest) : Number.NaN;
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
  // The first letter of "7 916 …", typed by hand.
  if (number === '7') return '+7';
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
