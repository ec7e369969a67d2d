import { RU_XFER, ruOff, ruWdAdd, ruWork } from './calendar/working-days.ts';
import { kz, REG, ru } from './norms/in-force.ts';
import { KZ } from './norms/kazakhstan.ts';
import { kzSummary } from './norms/kz-summary.ts';
import { RU, RU_DR } from './norms/russia.ts';
import { CHECKED, SRC } from './norms/sources.ts';
import { kzFot, kzPay } from './payroll/kazakhstan.ts';
import type { PayOptions } from './payroll/month.ts';
import { ruFot, ruIns, ruNdfl, ruPay } from './payroll/russia.ts';
import { r2 } from './rounding.ts';
import { gross, net, rate, vatIn, vatLabel, vatOn } from './vat/amounts.ts';
import { docOpts, docVat, vatOpts, vatOptsFor } from './vat/choices.ts';
import { KZREG, kzReg, kzVatOf, ruVat, ruVatL, vatOfBiz } from './vat/of-business.ts';

export type { VatRate } from './vat/amounts.ts';

/**
 * The tax engine: every rate, threshold and limit, all arithmetic of VAT and pay, and the working days.
 * `pay` and `fotOf` count by the country of this edition; a screen about one country calls that country's own.
 */
export const TAX = {
  REG,
  ru, kz, kzSummary,
  RU, RU_DR, KZ, SRC, CHECKED,

  r2,
  rate, vatOn, vatIn, gross, net, vatLabel,
  vatOpts, vatOptsFor, docOpts, docVat,
  vatOfBiz, ruVat, ruVatL, kzVatOf, kzReg, KZREG,

  pay: (amount: number, options?: PayOptions) => (REG() === 'RU' ? ruPay : kzPay)(amount, options),
  fotOf: (fot: number, staff?: number, options?: PayOptions) => (REG() === 'RU' ? ruFot : kzFot)(fot, staff, options),
  ruPay, ruFot, ruNdfl, ruIns,
  kzPay, kzFot,

  ruOff, ruWork, ruWdAdd, RU_XFER,
};
