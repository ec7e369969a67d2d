import { INVOICES, type Invoice, type StaffOrder, type StaffShift, TAX } from '#data';
import { fmx, groupBy, toast } from '#kit';
import { type Row, xGet, xNew } from '#records';
import { hoursOf } from './hours.ts';

/** The order of a shift, which says what its hours cost. Where it is gone, another one of the client does. */
export const orderOf = ({ ord }: StaffShift, other: StaffOrder): StaffOrder => xGet('osorder', ord) ?? other;

/** What an invoice says for the hours of a client's shifts, a line for each order. `about` ends the lines. */
export function hoursInvoice(shifts: readonly StaffShift[], order: StaffOrder, about = ''): Partial<Invoice> {
  return {
    cl: order.cl,
    biz: 'staff',
    vat: TAX.vatOfBiz('staff'),
    // Rates are what the client pays.
    incl: true,
    lines: [...groupBy(shifts, (shift) => orderOf(shift, order))].map(([{ pos, rate }, own]) => {
      const hours = hoursOf(own);
      return { n: `Предоставление персонала: ${pos}, ${fmx(hours)} ч${about}`, q: hours, p: rate };
    }),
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
