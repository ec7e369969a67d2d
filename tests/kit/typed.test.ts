import { expect, test } from 'vitest';
import { fmtIban, fmtPhone, parseNum } from '#kit';

test('numbers are read as people type them', () => {
  const cases: [text: string, number: number][] = [
    ['1 234,5', 1234.5],
    ['42 млн ₽', 42_000_000],
    ['850 тыс.', 850_000],
    ['1,5 млрд', 1_500_000_000],
    ['−3,5k', -3500],
    ['15%', 15],
    ['1,5,3', 1.5],
    ['млн', Number.NaN],
    ['', Number.NaN],
  ];
  for (const [text, number] of cases) expect(parseNum(text), text).toBe(number);
});

test('phones and accounts take their form while they are typed', () => {
  const phones = ['', '+', '+7', '9', '89161234567', '9161234567', '+791612345678'];
  expect(phones.map(fmtPhone)).toEqual([
    '',
    '+',
    '+7',
    '+7 (9',
    '+7 (916) 123-45-67',
    '+7 (916) 123-45-67',
    '+7 (916) 123-45-67',
  ]);
  expect(['407028', '407028104380001234567', 'kz86125kzt5004100100'].map(fmtIban)).toEqual([
    '40702 8',
    '40702 810 4 3800 0123456',
    'KZ86 125K ZT50 0410 0100',
  ]);
});
