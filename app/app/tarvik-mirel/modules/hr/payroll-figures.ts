import { TAX } from '#data';
import { monthDay, today0 } from '#kit';

/** What is paid in a month, and to how many people. */
export const FUND = 412_000_000;
export const STAFF = 620;

const PAYDAY = 25;

/** How many months from now people get their money next. All figures are of that month. */
export const payMonth = (): number => Number(today0().getDate() > PAYDAY);

export const payday = (): Date => monthDay(today0(), payMonth(), PAYDAY);

/** What the payroll comes to, with its taxes and contributions. */
export const HR_FOT = () => TAX.ruFot(FUND, STAFF, { date: monthDay(payday(), 1, 0) });
