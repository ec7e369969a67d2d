import { expect, test } from 'vitest';
import { fmx, fnum, rnd } from '#kit';

test('numbers are written as the Russian locale writes them', () => {
  const next = rnd(7);
  const values = [0, 1.005, 0.15, -0.25, 999.995, 9999, 1e-7, -1e-9, 1234567890123.456, 0.1 + 0.2, 1e20, 12e22];
  for (let i = 0; i < 3000; i++) values.push((next() - 0.5) * 10 ** (next() * 11 - 2), Math.round(next() * 1e5) / 1e3);
  for (const digits of [0, 1, 2, 3]) {
    const locale = (least: number) => {
      const format = new Intl.NumberFormat('ru', { minimumFractionDigits: least, maximumFractionDigits: digits });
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
