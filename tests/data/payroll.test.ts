/*
 * Checks the payroll calculations for Russia and Kazakhstan against figures worked out by hand.
 * Calls for one person take a monthly salary and a date, and the month decides how much of the
 * yearly scales is already used up. Calls for a payroll split the total among the staff, work out
 * one average person and multiply back. Expected sums are exact to the hundredth, so the order of
 * rounding matters.
 */
import { describe, expect, test } from 'vitest';
import { TAX } from '#data';

const MONTHS = Array.from({ length: 12 }, (_, month) => month);

/** Twelve equal numbers, but for those of the given months (1 to 12), which hold until the next given one. */
const months = (changes: Record<number, number | undefined>): number[] => {
  // Months before the first given one would be 0. For `{ 1: 65_000, 5: 67_000 }` January to April
  // get 65 000 and the rest 67 000.
  let value = 0;
  return MONTHS.map((month) => {
    value = changes[month + 1] ?? value;
    return value;
  });
};

describe('Russia', () => {
  // In the first row May brings the income to 2.5 million: 400 000 at 13 % and 100 000 at 15 %
  // make 67 000. In June 479 000 still falls under the base at 30 % and 21 000 above it at 15.1 %,
  // which makes 146 871.
  test.each([
    {
      salary: 500_000, // past 2.4 million in May, past the base in June, past 5 million in November
      year: 2026,
      ndfl: { 1: 65_000, 5: 67_000, 6: 75_000, 11: 90_000 },
      ins: { 1: 150_000, 6: 146_871, 7: 75_500 },
    },
    {
      salary: 4_700_000, // through all five rates of the scale
      year: 2026,
      ndfl: { 1: 657_000, 2: 837_000, 3: 846_000, 5: 916_000, 6: 940_000, 11: 974_000, 12: 1_034_000 },
      ins: { 1: 1_153_571, 2: 709_700 },
    },
    {
      salary: 295_000, // a small business: in November the base ends within the first 1.5 minimum wages
      year: 2026,
      msp: true,
      ndfl: { 1: 38_350, 9: 43_450, 10: 44_250 },
      ins: { 1: 50_345.93, 11: 48_611.64, 12: 44_290.64 },
    },
    {
      salary: 40_000, // a small business that pays less than 1.5 minimum wages
      year: 2026,
      msp: true,
      ndfl: { 1: 5_200 },
      ins: { 1: 12_000 },
    },
    {
      salary: 350_000, // the higher base and minimum wage of 2027
      year: 2027,
      msp: true,
      ndfl: { 1: 45_500, 7: 46_500, 8: 52_500 },
      ins: { 1: 59_010.38, 11: 52_543.4 },
    },
  ])('$salary a month in $year', ({ salary, year, msp, ndfl, ins }) => {
    // Each call stands alone and no earlier result is passed in, so the income since January has
    // to follow from the salary and the month.
    const pays = MONTHS.map((month) => TAX.ruPay(salary, { date: new Date(year, month, 25), msp }));
    expect(pays.map((pay) => pay.ndfl)).toEqual(months(ndfl));
    expect(pays.map((pay) => pay.ins)).toEqual(months(ins));
  });

  test('kopecks', () => {
    const pays = MONTHS.map((month) => TAX.ruPay(300_000.05, { date: new Date(2027, month, 1) }));
    // Rounding applies to the tax since January, and a month gets the difference. 13 % is 39
    // 000.0065 a month: January rounds to 39 000.01, two months to 78 000.01, so February is 39
    // 000.
    expect(pays.map(({ ndfl }) => ndfl)).toEqual([
      39_000.01, 39_000, 39_000.01, 39_000.01, 39_000, 39_000.01,
      39_000.01, 39_000.01, 45_000.01, 45_000.01, 45_000, 45_000.01,
    ]);
    expect(pays[11]).toMatchObject({
      inc: 300_000.05, pay: 255_000.04, ins: 46_938.93, injury: 600, emp: 47_538.93, cost: 347_538.98,
    });
  });

  test('the income tax of a year by bands', () => {
    expect(TAX.ruNdfl(6_000_000, '2026-12-31')).toEqual({
      t: 882_000,
      parts: [[13, 2_400_000, 312_000], [15, 2_600_000, 390_000], [18, 1_000_000, 180_000]],
    });
    expect(TAX.ruNdfl(-5)).toEqual({ t: 0, parts: [] });
  });

  test('a payroll is that many average people', () => {
    // The average pay is 500 000, so June gives twice the figures of the first row above: 2 × 75
    // 000 tax and 2 × 146 871 contributions.
    const total = TAX.ruFot(1_000_000, 2, { date: new Date(2026, 5, 30) });
    expect(total).toMatchObject({
      fot: 1_000_000, staff: 2, ndfl: 150_000, pay: 850_000, ins: 293_742, injury: 2_000, cost: 1_295_742,
    });
    expect(total.per.cost).toBe(647_871);
    // A staff of 0 is counted as 1, which keeps the average from dividing by zero.
    expect(TAX.ruFot(500_000, 0, { month: 1 }).staff).toBe(1);
    expect(TAX.fotOf(1_000_000, 2, { date: new Date(2026, 5, 30) })).toEqual(total);
  });

  // Unlike `ruPay`, `ruIns` spreads a whole year evenly: (893 700 + 274 971) / 12 for each of two
  // people is 194 778.5.
  test('contributions on a payroll', () => {
    const date = new Date(2026, 10, 1);
    expect(TAX.ruIns(800_000, 2, { date, msp: true })).toBe(120_081.28);
    // 4.8 million a year each: 893 700 on the base and 274 971 above it
    expect(TAX.ruIns(800_000, 2, { date })).toBe(194_778.5);
    expect(TAX.ruIns(800_000, 2, { date, ausn: true })).toBe(0);
    // half a kopeck, reached through an average pay that no kopeck divides
    expect(TAX.ruIns(11_888_845, 37, { date })).toBe(3_163_817.85);
  });
});

describe('Kazakhstan', () => {
  const date = new Date(2026, 0, 31);

  test('above every cap, and past the threshold of the higher rate in September', () => {
    expect(TAX.kzPay(5_000_000, { date })).toMatchObject({
      opv: 425_000, vosms: 34_000, ded: 129_750, base: 4_411_250, ipn: 441_125, high: 0, pay: 4_099_875,
      opvr: 148_750, so: 29_750, oosms: 102_000, sn: 272_460, emp: 552_960, cost: 5_552_960, withheld: 900_125,
    });
    // By September the base adds up to 39 701 250, of which 2 938 750 lies past the threshold and
    // costs 5 % more: 441 125 + 146 937.5 = 588 062.5. From October all of it is taxed at 15 %.
    expect(MONTHS.map((month) => TAX.kzPay(5_000_000, { date, month: month + 1 }).ipn))
      .toEqual(months({ 1: 441_125, 9: 588_062.5, 10: 661_687.5 }));
  });

  test('the employer pays on the least bases, but nothing on nothing', () => {
    // The deduction shrinks to the 44 000 that is left, so no income tax arises. `opvr` and `so`
    // are 3.5 % and 5 % of 85 000, not of the 50 000 paid.
    expect(TAX.kzPay(50_000, { date })).toMatchObject({
      opv: 5_000, vosms: 1_000, ded: 44_000, ipn: 0, pay: 44_000, opvr: 2_975, so: 4_250, oosms: 1_500, sn: 3_633,
    });
    expect(TAX.kzPay(0, { date })).toMatchObject({ opvr: 0, so: 0, oosms: 0, sn: 0, emp: 0, cost: 0 });
  });

  test('half a tiyn rounds up where the base is a small difference of large sums', () => {
    // A tenth of the base is 195.885, exactly half a tiyn; a tiny floating-point error left by the
    // subtraction would tip it down to 195.88.
    expect(TAX.kzPay(149_669.15, { date })).toMatchObject({ base: 1_958.85, ipn: 195.89 });
  });

  test('without the deduction, and for several people', () => {
    // 100 000 less 10 000 and 2 000 withheld leaves 88 000, taxed at 10 %.
    expect(TAX.kzPay(100_000, { date, ded: false }).ipn).toBe(8_800);
    expect(TAX.kzFot(10_000_000, 2, { date })).toMatchObject({ staff: 2, ipn: 882_250, sn: 544_920, cost: 11_105_920 });
  });
});
