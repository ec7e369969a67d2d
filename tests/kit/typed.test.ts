import { expect, test } from 'vitest';
import { fcomp, fmtIban, fmtPhone, parseMoney, parseNum } from '#kit';

test('numbers are read as people type them, whole or not at all', () => {
  const cases: [number: number, ...texts: string[]][] = [
    [1234.5, '1 234,5', '1234.5', '1\u00a0234,50', '1\u202f234,5', '1.234,5', '1,234.5', '1’234.5', ' 1234,5 ₽ '],
    [1_234_567, '1.234.567', '1,234,567', '1 234 567', "1'234'567", '1.234.567,00', '1 234 567 руб.'],
    [12_500_000, '12.500.000,00', '12,5 млн', '12,5 млн. руб.', '12 500 тыс. р.', '0,0125 млрд'],
    [1_200_000, '1,2 млн руб.', '1.2млн₽', '1,2 миллиона рублей', '1200 т.р.', '1200к', '1200 k', '$1,200,000'],
    [2_300_000, '2,3 млн', '2,3 миллиона'],
    [850_000, '850 тыс.', '850 тыс. руб.', '850 тысяч', '850 тысяч рублей'],
    [3_000_000, '3 миллиона', '3 миллионов', '3e6', '3E+06'],
    [1_500_000, 'полтора миллиона', 'Полтора млн ₽'],
    [500_000, 'полмиллиона', 'пол миллиона рублей'],
    [1_000_000, 'миллион', 'миллион рублей'],
    [2000, 'две тысячи'],
    [1500, 'полторы тысячи руб.'],
    [5_000_000_000, '5 млрд', '5 миллиардов ₽'],
    [1_500_000_000_000, '1,5 трлн', '1,5 триллиона'],
    [-3500, '−3,5k', '-3 500', '– 3500 ₽'],
    [15, '15%', '15 %', '15 процентов', '15,', '+15', '015'],
    // A single point or comma is always the decimal sign.
    [0.125, '0,125', '0.125', ',125'],
    [1.234, '1,234', '1.234'],
    [1234.5678, '1234.5678', '1234,5678'],
    [
      Number.NaN,
      '',
      ' ',
      'млн',
      '₽',
      '.',
      '-',
      'много',
      '5 лимонов',
      '5 кг',
      '5 млн 300 тыс',
      'около 5',
      '5 или 6',
      'миллионы',
      'полтора',
      'пол',
    ],
    [Number.NaN, '1,5,3', '12.50.3', '1 23 4', '1 2345', '1234 567', '0,125,000', '1.234,567,890', '18.10.2026', '--5'],
  ];
  for (const [number, ...texts] of cases) for (const text of texts) expect(parseNum(text), text).toBe(number);
  for (const number of [0, 7, 0.1, -1e9, 1234.5678, 1e-7, 1e21, 1.5e12]) {
    expect(parseNum(String(number))).toBe(number);
    expect(parseNum(String(number).replace('.', ','))).toBe(number);
  }
  for (const number of [950, 40_000, 2_300_000, 1.25e9, 7.5e12, -18e6]) expect(parseNum(fcomp(number))).toBe(number);
});

test('a text that only looks like a number for long is refused at once', () => {
  const start = performance.now();
  for (const text of [' 000', ' ', '1', ',000', '.000']) expect(parseNum(`1${text.repeat(20_000)}x`)).toBeNaN();
  expect(performance.now() - start).toBeLessThan(500);
});

test('money has no thousandths', () => {
  const typed = [
    '850.000',
    '100 $',
    '−12.500 руб.',
    '850,000',
    '850.5',
    '0.125',
    '1.250 млн',
    '1234.567',
    '1.250.000',
    '',
  ];
  expect(typed.map(parseMoney)).toEqual([
    ...[850_000, Number.NaN, -12_500, Number.NaN, 850.5, 0.125, 1_250_000, 1234.567, 1_250_000, Number.NaN],
  ]);
});

test('phones and accounts take their form while they are typed', () => {
  const phones = ['', '+', '+7', '7', '9', '89161234567', '9161234567', '+791612345678'];
  expect(phones.map(fmtPhone)).toEqual([
    '',
    '+',
    '+7',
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
