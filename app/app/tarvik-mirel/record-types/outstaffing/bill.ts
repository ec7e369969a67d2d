import { INVOICES, type Invoice, type StaffOrder, type StaffShift, TAX } from '#data';
import { fmx, toast } from '#kit';
import { type Row, xNew } from '#records';
import { hoursOf } from './hours.ts';

/** Opens the invoice for the hours of those shifts, at the rate of the order. `about` ends its line. */
export function billHours(shifts: readonly StaffShift[], { cl, pos, rate }: StaffOrder, about = ''): void {
  const hours = hoursOf(shifts);
  const invoice: Partial<Invoice> = {
    cl,
    biz: 'staff',
    vat: TAX.vatOfBiz('staff'),
    lines: [{ n: `Предоставление персонала: ${pos}, ${fmx(hours)} ч${about}`, q: hours, p: rate }],
    shifts: shifts.map(({ id }) => id),
  };
  xNew('invoice', invoice, { single: true, after: warnOfTwice });
}

/** While the form was open, somebody else may have billed the same hours. */
function warnOfTwice({ id, shifts }: Row): void {
  const billed = new Set(shifts as string[]);
  const other = INVOICES.find((r) => r.id !== id && r.st !== 'cancel' && r.shifts?.some((shift) => billed.has(shift)));
  if (other) toast(`Эти часы уже есть в счёте ${other.id}. Аннулируйте один из двух счетов`, 'warn');
}
