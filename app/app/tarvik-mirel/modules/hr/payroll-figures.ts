import { TAX } from '#data';
import { monthDay, today0 } from '#kit';

/** What is paid in a month, and to how many people. */
export const FUND = 412_000_000;
export const STAFF = 620;

/** What this month's payroll comes to, with its taxes and contributions. */
export const HR_FOT = () => TAX.ruFot(FUND, STAFF, { date: monthDay(today0(), 1, 0) });

/** The next day on which people get their money. */
export function payday(): Date {
  const today = today0();
  return monthDay(today, today.getDate() > 25 ? 1 : 0, 25);
}
