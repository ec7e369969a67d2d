/*
 * Pins the tax norms and the VAT arithmetic of `TAX` to literal values, for Russia and Kazakhstan.
 * Norms are looked up by date, so the cases walk through the years and the days around a change.
 * The VAT cases cover rounding, the four amounts that come from a sum and a rate, the label of a
 * rate and the choices that a document offers. The last test changes a row of the company table
 * `RUL` in place to see how a business gets its rate, and puts the fields back at its end.
 */
import { describe, expect, test } from 'vitest';
import { RUL, TAX } from '#data';

const rates = (choices: [string, string][]) => choices.map(([rate]) => rate);

describe('norms', () => {
  // `year` is the year asked for, `table` the year whose norms answer. A year may borrow another's
  // table: 2025 is answered from 2026, 2029 from 2028 and 2040 from 2031.
  test.each([
    // year, table, VAT-free income, patent limit, contribution base, minimum wage, Moscow's
    [2025, 2026, 20_000_000, 20_000_000, 2_979_000, 27_093, 39_730],
    [2026, 2026, 20_000_000, 20_000_000, 2_979_000, 27_093, 39_730],
    [2027, 2027, 20_000_000, 15_000_000, 3_311_000, 28_935, null],
    [2029, 2028, 20_000_000, 10_000_000, 3_311_000, 28_935, null],
    [2030, 2030, 15_000_000, 10_000_000, 3_311_000, 28_935, null],
    [2040, 2031, 10_000_000, 10_000_000, 3_311_000, 28_935, null],
  ])('of Russia in %i', (year, table, usnVatFree, psnLim, base, mrot, mskMin) => {
    const pending = year < 2027 ? [] : ['base', 'mrot'];
    // toMatchObject passes over fields that aren't listed here, so a new norm in the record
    // doesn't break this test. Of these rows, `early` is true for 2025 alone.
    expect(TAX.ru(new Date(year, 6, 1))).toMatchObject({
      year, table, early: year < 2026, pending, vat: 22, usnVatFree, psnLim, base, mrot, mskMin,
    });
  });

  test('of Kazakhstan change in 2027 and 2028', () => {
    const norms = [2026, 2027, 2028].map((year) => TAX.kz(new Date(year, 0, 1)));
    expect(norms.map((N) => [N.mrp, N.vatMed, N.opvr])).toEqual([[4325, 5, 3.5], [4693, 10, 4.5], [4693, 10, 5]]);
    // The 2028 row above repeats the 4693 of 2027, and the record admits it by naming `mrp` among
    // the pending norms.
    expect(norms[2].pending).toEqual(['mrp', 'mzp']);
  });

  // The cases stand on both sides of a change: 31 August 2026 has no limit yet, 1 September has
  // 120 million. A day may come as an ISO date or in the Russian short form.
  test.each([
    ['2026-08-31', null, '2026-09-01'],
    ['2026-09-01', 120_000_000, '2027-09-01'],
    ['31 авг 2027', 120_000_000, '2027-09-01'],
    ['2028-09-01', 20_000_000, undefined],
  ])('the digital rouble on %s', (day, dr, next) => {
    expect(TAX.ru(day).dr).toBe(dr);
    // After the last change nothing comes next, and the optional chaining makes that the undefined
    // of the last row.
    expect(TAX.ru(day).drNext?.[0]).toBe(next);
  });

  test('a caller may change the record that it gets', () => {
    // Were one record shared between callers, this 0 would show up in the next call.
    TAX.ru().vat = 0;
    expect(TAX.ru().vat).toBeGreaterThan(0);
  });

  test('the Kazakh summary names what is a draft and what comes next', () => {
    // The amounts in tenge follow from the 4 325 ₸ of the same text: 10 000 × 4 325 = 43 250 000
    // and 600 000 × 4 325 = 2 595 000 000. A change of that norm has to change all three.
    expect(TAX.kzSummary(new Date(2026, 5, 1))).toBe(
      'Налоги РК 2026: НДС 16% (лекарства и медицина 5%, периодика 10%, экспорт 0%), МРП 4 325 ₸, МЗП 85 000 ₸; ' +
        'ИПН 10% и 15% с годового облагаемого дохода сверх 8 500 МРП, вычет 30 МРП в месяц; ' +
        'с работника ОПВ 10%, ВОСМС 2%; работодатель: ОПВР 3,5%, СО 5%, ООСМС 3%, СН 6%; КПН 20%; ' +
        'постановка на учёт по НДС с оборота 10 000 МРП (43 250 000 ₸) за год; ' +
        'упрощённая декларация 4%, лимит 600 000 МРП (2 595 000 000 ₸); ' +
        'Tarvik Staff — упрощённая декларация, не плательщик НДС. ' +
        'С 1 января 2027: НДС на лекарства 10%, ОПВР 4,5%, МРП 4 693 ₸ (по проекту бюджета).',
    );
    expect(TAX.kzSummary(new Date(2025, 5, 1))).toMatch(/^До 2026 года .* с 2026 года: НДС 16%.* не плательщик НДС\.$/);
    expect(TAX.kzSummary(new Date(2027, 5, 1))).toMatch(/МЗП 85 000 ₸ \(по проекту бюджета\);.* 2028: ОПВР 5%\.$/);
  });
});

describe('VAT', () => {
  // Halves go away from zero, on both sides of it. 1.005 * 100 is 100.49999999999999 in floating
  // point, so plain rounding would give 1 instead of 1.01.
  test.each([
    [0.145, 0.15],
    [-0.145, -0.15],
    [1.005, 1.01],
    [2.675, 2.68],
    [-0.001, 0],
    ['нет', 0],
    [undefined, 0],
  ])('%s rounds to %s', (value, rounded) => {
    // toBe tells -0 from 0, so -0.001 must come out as a plain 0.
    expect(TAX.r2(value)).toBe(rounded);
  });

  // VAT inside is amount × rate / (100 + rate): 1000 × 22 / 122 = 180.33, which leaves 819.67.
  // With VAT on top, 0.05 at 10% gives half a kopeck, which rounds up to 0.01, hence 0.06. Rates
  // that are no number, or none at all, leave the amount as it is.
  test.each([
    // amount, rate, VAT on top, VAT inside, with VAT, without VAT
    [122,           '22', 26.84,        22,           148.84,        100],
    [110,           '10', 11,           10,           121,           100],
    [1000,          '22', 220,          180.33,       1220,          819.67],
    [0.05,          '10', 0.01,         0,            0.06,          0.05],
    [1234.5,        '5',  61.73,        58.79,        1296.23,       1175.71],
    [99.99,         '7',  7,            6.54,         106.99,        93.45],
    [1_840_000_000, '22', 404_800_000,  331_803_278.69, 2_244_800_000, 1_508_196_721.31],
    [500,           '0',  0,            0,            500,           500],
    [500,           '0e', 0,            0,            500,           500],
    [500,           '',   0,            0,            500,           500],
    [500,           'x',  0,            0,            500,           500],
  ])('%d at "%s"', (amount, rate, on, inside, gross, net) => {
    expect([TAX.vatOn(amount, rate), TAX.vatIn(amount, rate), TAX.gross(amount, rate), TAX.net(amount, rate)])
      .toEqual([on, inside, gross, net]);
  });

  test('no rate is not the rate 0', () => {
    // Three cases must stay apart: no rate chosen (null), '0' for no VAT, and '0e' for the zero
    // rate of exports. The last two count alike and differ in their label.
    expect(['', undefined, '0', '0e', '22'].map((rate) => TAX.rate(rate))).toEqual([null, null, 0, 0, 22]);
    expect(['', '0', 0, '0e', '22'].map((rate) => TAX.vatLabel(rate)))
      .toEqual(['', 'Без НДС', 'Без НДС', 'НДС 0% (экспорт)', 'НДС 22%']);
  });

  test('choices of a document', () => {
    expect(TAX.vatOpts('RU', '2026-05-01')).toEqual([
      ['22', '22%'],
      ['10', '10% — продукты, детские товары, лекарства, книги'],
      ['5', '5% (УСН, без вычетов)'],
      ['7', '7% (УСН, без вычетов)'],
      ['0', 'Без НДС (УСН до порога, ПСН, АУСН)'],
    ]);
    expect(TAX.vatOpts('RU', '2026-05-01', { short: true }).map(([, label]) => label))
      .toEqual(['22%', '10%', '5% УСН', '7% УСН', 'Без НДС']);
    expect(rates(TAX.vatOpts('KZ', '2026-05-01'))).toEqual(['16', '5', '10', '0', '0e', '12']);
    // The 5% choice is gone in 2027, in step with the norm for medicines that rises from 5 to 10
    // in that year.
    expect(rates(TAX.vatOpts('KZ', '2027-05-01'))).toEqual(['16', '10', '0', '0e', '12']);
  });

  test('an old document keeps its rate among the choices', () => {
    // A rate that is no longer on offer is added at the end, or an old document would lose it when
    // opened.
    expect(TAX.docOpts({ vat: '12' }).at(-1)).toEqual(['12', 'НДС 12%']);
    // A rate that is on offer already must not be listed twice.
    expect(TAX.docOpts({ vat: '10' })).toEqual(TAX.docOpts());
  });
});

test('documents of a business have the VAT rate of its company, or of the head company', () => {
  const { reg, vat } = RUL[1];
  // A function, since the rates have to be read anew after each change of `RUL[1]` below.
  const rates = () => ['cafe', 'logistics', 'retail', 'tech'].map(TAX.vatOfBiz);
  expect(rates()).toEqual(['5', '0', TAX.docVat(), TAX.docVat()]);
  RUL[1].vat = '7';
  expect(rates()[0]).toBe('7');
  // Under the general regime a stored '0' doesn't count and the usual document rate takes its
  // place; the same '0' is accepted below under `psn`.
  Object.assign(RUL[1], { reg: 'osno', vat: '0' });
  expect(rates()[0], 'nobody is without under the general regime').toBe(TAX.docVat());
  RUL[1].reg = 'psn';
  expect(rates()[0]).toBe('0');
  Object.assign(RUL[1], { reg, vat });
});
