/*
 * Pins the writing of numbers, amounts, percentages and nouns after numbers in Russian. `fnum` and
 * `fmx` are compared with `Intl.NumberFormat` over thousands of values, the others with fixed
 * examples. Amounts depend on the currency in the shared `S.cur`.
 */
import { expect, test } from 'vitest';
import { fcomp, fmx, fnum, hashStr, money, pct, plural, rnd, S, usds } from '#kit';

test('numbers are written as the Russian locale writes them', () => {
  const next = rnd(7);
  const values = [0, 1.005, 0.15, -0.25, 999.995, 9999, 1e-7, -1e-9, 1234567890123.456, 0.1 + 0.2, 1e20, 12e22];
  // With `next` between 0 and 1 the exponent runs from -2 to 9, which mixes tiny and huge values
  // of both signs. The second value has up to three decimals and so often lies right on a rounding
  // limit.
  for (let i = 0; i < 3000; i++) values.push((next() - 0.5) * 10 ** (next() * 11 - 2), Math.round(next() * 1e5) / 1e3);
  for (const digits of [0, 1, 2, 3]) {
    const locale = (least: number) => {
      const format = new Intl.NumberFormat('ru', { minimumFractionDigits: least, maximumFractionDigits: digits });
      // `Intl` writes a hyphen before negative numbers, the functions a real minus sign.
      return (value: number) => format.format(value).replace('-', '−');
    };
    const [exact, most] = [locale(digits), locale(0)];
    for (const value of values) {
      expect(fnum(value, digits), `${value} with ${digits}`).toBe(exact(value));
      expect(fmx(value, digits), `${value} with up to ${digits}`).toBe(most(value));
    }
  }
});

test('what is no number is a dash', () => {
  expect([fnum(Number.NaN), fmx(1 / 0)]).toEqual(['—', '—']);
});

/** An amount never breaks: neither inside the number nor before its unit. */
const solid = (text: string) => text.replaceAll(' ', '\u00a0');

// The unit is chosen after rounding: 999 950 000 would be 1000,0 million and therefore becomes 1
// billion.
test.each([
  [0.04, '0'],
  [7.25, '7,3'],
  [9999, '9 999'],
  [12_345, '12 тыс'],
  [-15_000, '−15 тыс'],
  [999_499, '999 тыс'],
  [999_999.99, '1 млн'],
  [999_950_000, '1 млрд'],
  [-999_995_000_000, '−1 трлн'],
  [1_234_567, '1,2 млн'],
  [2_500_000_000, '2,5 млрд'],
  [1e12, '1 трлн'],
])('%d in short is %s', (value, text) => {
  expect(fcomp(value)).toBe(solid(text));
});

// The dollar rows divide by 80: 1 500 000 roubles are 18 750, or 19 thousand in short. An unknown
// currency is shown as roubles.
test.each([
  ['RUB', 1_500_000, {}, '1,5 млн ₽'],
  ['RUB', 1_500_000, { full: true, sign: true }, '+1 500 000 ₽'],
  ['RUB', 0, { sign: true }, '0 ₽'],
  ['USD', 1_500_000, {}, '19 тыс $'],
  ['USD', -1_500_000, { full: true }, '−18 750 $'],
  ['no such currency', 1500, {}, '1 500 ₽'],
])('in %s, an amount of %d roubles with %o is %s', (currency, amount, options, text) => {
  const before = S.cur;
  S.cur = currency;
  expect(money(amount, options)).toBe(solid(text));
  S.cur = before;
});

test('a rise has its plus, nothing has none', () => {
  // The sign follows the rounded number, so 0.04 gets no plus and -0.04 no minus.
  expect([0, 12.345, -3, 0.04, -0.04].map((value) => pct(value))).toEqual(['0,0%', '+12,3%', '−3,0%', '0,0%', '0,0%']);
  expect([0.4, -0.4, 1e3, -1].map((value) => usds(value))).toEqual(['0 $', '0 $', '+1 000 $', '−1 $'].map(solid));
});

test('a noun follows its number', () => {
  // The numbers 11 to 14 take the third form despite their last digit, and so does 111; fractions
  // take the second.
  const forms = { запись: [1, 21, 101, -1], записи: [2, 4, 22, 1.5], записей: [0, 5, 11, 12, 14, 111] };
  for (const [form, numbers] of Object.entries(forms))
    for (const n of numbers) expect(plural(n, 'запись', 'записи', 'записей'), String(n)).toBe(form);
});

test('what is derived from a name stays the same', () => {
  // For "abc" the result is 97·31² + 98·31 + 99. Another formula would change whatever is derived
  // from a name.
  expect(['', 'abc', 'Анна 🙂'].map(hashStr)).toEqual([0, 96_354, 744_976_029]);
});
