import type { NormsByYear } from './by-year.ts';

/** Roubles and percents. */
const RU_2026 = {
  vat:        22,                      // VAT, general rate
  vatLow:     10,                      // VAT, reduced rate
  usn5r:      5,                       // VAT without deductions on the simplified system, lower band
  usn7r:      7,                       // the same, upper band
  profit:     25,                      // profit tax
  usnVatFree: 20_000_000,              // simplified system: no VAT up to this yearly income
  usn5:       272_500_000,             // simplified system: the lower VAT band ends
  usn7:       490_500_000,             // simplified system: the upper VAT band ends
  usnLim:     490_500_000,             // simplified system: limit of the yearly income
  usnStaff:   130,                     // simplified system: limit of the headcount
  usnOS:      218_000_000,             // simplified system: limit of the fixed assets' residual value
  usn6:       6,                       // simplified system: tax on income
  usn15:      15,                      // simplified system: tax on income less expenses
  usnMin:     1,                       // simplified system: minimum tax, of the income
  psnLim:     20_000_000,              // patent: limit of the yearly income
  psnStaff:   15,                      // patent: limit of the headcount
  ausnLim:    60_000_000,              // automated simplified system: limit of the yearly income
  ausnStaff:  5,                       // automated simplified system: limit of the headcount
  ausn:       8,                       // automated simplified system: tax on income
  ausn20:     20,                      // automated simplified system: tax on income less expenses
  base:       2_979_000,               // insurance contributions: the yearly base of one person
  insRate:    30,                      // insurance contributions within the base
  insOver:    15.1,                    // insurance contributions above the base
  mspRate:    15,                      // small business: contributions on a month's pay above 1.5 minimum wages
  mspMfg:     7.6,                     // the same for small manufacturers
  injury:     0.2,                     // injury insurance
  mrot:       27_093,                  // minimum monthly wage
  mskMin:     39_730 as number | null, // minimum monthly wage in Moscow; null while the year has no agreement
  ndfl: [                              // income tax: [the yearly income up to which a rate applies, the rate]
    [2_400_000,  13],
    [5_000_000,  15],
    [20_000_000, 18],
    [50_000_000, 20],
    [Infinity,   22],
  ] as readonly (readonly [limit: number, rate: number])[],
  fxImp:      3_000_000,               // an import contract from this amount is registered at the bank
  fxExp:      10_000_000,              // the same for export
  fxDocs:     1_000_000,               // a currency operation up to this amount needs its code only
  tco:        120_000_000,             // yearly deals between related parties above this are controlled
  npdFl:      4,                       // self-employed: tax on income from people
  npdCo:      6,                       // self-employed: tax on income from companies and sole traders
  npdLim:     2_400_000,               // self-employed: limit of the yearly income
};

export type RuNorms = typeof RU_2026;

/** The norms of Russia: the first year whole, every later one with what changes from then on. */
export const RU: NormsByYear<RuNorms> = {
  2026: RU_2026,
  2027: {
    usn5:       288_250_000,
    usn7:       518_850_000,
    usnLim:     518_850_000,
    usnOS:      230_600_000,
    psnLim:     15_000_000,
    base:       3_311_000,
    mrot:       28_935,
    mskMin:     null,
    pending:    ['base', 'mrot'],
  },
  2028: {
    psnLim:     10_000_000,
  },
  2030: {
    usnVatFree: 15_000_000,
  },
  2031: {
    usnVatFree: 10_000_000,
  },
};

/** From which day a business with more than this yearly revenue has to accept the digital rouble. */
export const RU_DR: readonly (readonly [from: string, revenue: number])[] = [
  ['2026-09-01', 120_000_000],
  ['2027-09-01', 30_000_000],
  ['2028-09-01', 20_000_000],
];
