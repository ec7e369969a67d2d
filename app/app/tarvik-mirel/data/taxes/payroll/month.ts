import { clamp } from '#kit';
import { dateOf, type When } from '../dates.ts';
import { r2 } from '../rounding.ts';

export interface PayOptions {
  /** The day of the accrual, whose year gives the norms. Now when absent. */
  date?: When;
  /** The month of the year, 1 to 12, where it isn't that of the date. */
  month?: number;
  /** Kazakhstan: `false` leaves out the basic deduction. */
  ded?: boolean;
  /** Russia: the employer is a small business with the reduced contributions. */
  msp?: boolean;
  /** Russia: the employer is on the automated simplified system, which has no contributions. */
  ausn?: boolean;
}

export const monthOf = ({ date, month }: PayOptions): number => clamp(month ?? dateOf(date).getMonth() + 1, 1, 12);

/** An accrual as it counts: never below 0. */
export const accrual = (amount: number): number => Math.max(0, Number(amount) || 0);

export const headcount = (staff?: number): number => Math.max(1, Number(staff) || 1);

/** The difference of two larger sums, without the binary noise that could cost a kopeck later. */
export const tidy = (difference: number): number => Number(difference.toFixed(8));

/** How much of a payment lies above a yearly limit, when `before` has been paid since January. */
export const above = (limit: number, before: number, amount: number): number =>
  clamp(tidy(before + amount - limit), 0, amount);

/** The amounts of one person's month, as many times as there are people. */
export const times = <Field extends string>(staff: number, per: Record<Field, number>, fields: readonly Field[]) =>
  Object.fromEntries(fields.map((field) => [field, r2(per[field] * staff)])) as Record<Field, number>;
