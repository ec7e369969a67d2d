import { INVOICES, type Invoice, type StaffOrder, type StaffShift, TAX } from '#data';
import { fmx, toast } from '#kit';
import { type Row, xNew } from '#records';
import { hoursOf } from './hours.ts';

/** What an invoice says for the hours of those shifts, at the rate of the order. `about` ends its line. */
export function hoursInvoice(shifts: readonly StaffShift[], { cl, pos, rate }: StaffOrder, about = ''): Partial<Invoice> {
  const hours = hoursOf(shifts);
  return {
    cl,
    biz: 'staff',
    vat: TAX.vatOfBiz('staff'),
    lines: [{ n: `Предоставление персонала: ${pos}, ${fmx(hours)} ч${about}`, q: hours, p: rate }],
    shifts: shifts.map(({ id }) => id),
  };
}

/** Opens that invoice as a form. */
export const billHours = (...about: Parameters<typeof hoursInvoice>): void =>
  void xNew('invoice', hoursInvoice(...about), { single: true, after: warnOfTwice });

/** While the form was open, somebody else may have billed the same hours. */
function warnOfTwice({ id, shifts }: Row): void {
  const billed = new Set(shifts as string[]);
  const other = INVOICES.find((r) => r.id !== id && r.st !== 'cancel' && r.shifts?.some((shift) => billed.has(shift)));
  if (other) toast(`Эти часы уже есть в счёте ${other.id}. Аннулируйте один из двух счетов`, 'warn');
}
