import type { NormsByYear } from './by-year.ts';

/** Tenge and percents; МРП is the monthly calculation index, МЗП the minimum monthly wage. */
const KZ_2026 = {
  mrp:         4_325,   // МРП
  mzp:         85_000,  // МЗП
  vat:         16,      // VAT, general rate
  vatMed:      5,       // VAT on medicines and medical services
  vatPrint:    10,      // VAT on periodicals
  vatOld:      12,      // VAT in documents dated before 2026
  vatRegMrp:   10_000,  // yearly turnover that makes a business a VAT payer, in МРП
  ipn:         10,      // income tax
  ipnHigh:     15,      // income tax above the threshold
  ipnThrMrp:   8_500,   // that threshold: taxable income of the year, in МРП
  ipnDedMrp:   30,      // income tax: basic deduction of a month, in МРП
  ipnDiv:      5,       // income tax on dividends
  opv:         10,      // ОПВ, the employee's pension contribution
  opvCapMzp:   50,      // ОПВ: cap of the base, in МЗП
  opvr:        3.5,     // ОПВР, the employer's pension contribution
  opvrCapMzp:  50,      // ОПВР: cap of the base, in МЗП
  vosms:       2,       // ВОСМС, the employee's health insurance
  vosmsCapMzp: 20,      // ВОСМС: cap of the base, in МЗП
  oosms:       3,       // ООСМС, the employer's health insurance
  oosmsCapMzp: 40,      // ООСМС: cap of the base, in МЗП
  so:          5,       // СО, social contributions
  soMaxMzp:    7,       // СО: cap of the base, in МЗП
  sn:          6,       // СН, social tax
  snMinMrp:    14,      // СН: least base, in МРП
  cit:         20,      // КПН, corporate income tax
  citBank:     25,      // КПН of banks
  citAgro:     3,       // КПН of agricultural producers
  citSocial:   5,       // КПН of the social sphere
  snr:         4,       // tax by the simplified declaration
  snrLimMrp:   600_000, // simplified declaration: limit of the income, in МРП
};

export type KzNorms = typeof KZ_2026;

/** The norms of Kazakhstan: the first year whole, every later one with what changes from then on. */
export const KZ: NormsByYear<KzNorms> = {
  2026: KZ_2026,
  2027: {
    mrp:         4_693,
    mzp:         85_000,
    vatMed:      10,
    opvr:        4.5,
    citSocial:   10,
    pending:     ['mrp', 'mzp'],
  },
  2028: {
    opvr:        5,
  },
};
