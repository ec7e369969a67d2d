import type { Norms } from '../norms/by-year.ts';
import { kz } from '../norms/in-force.ts';
import type { KzNorms } from '../norms/kazakhstan.ts';
import { r2 } from '../rounding.ts';
import { above, accrual, headcount, monthOf, type PayOptions, tidy, times } from './month.ts';

export interface KzPay {
  /** Accrued. */
  inc: number;
  /** ОПВ, the employee's pension contribution. */
  opv: number;
  /** ВОСМС, the employee's health insurance. */
  vosms: number;
  /** The deduction that was applied. */
  ded: number;
  /** What is left to tax. */
  base: number;
  /** ИПН, the income tax. */
  ipn: number;
  /** The part of the base taxed at the higher rate. */
  high: number;
  /** Paid out. */
  pay: number;
  /** ОПВР, the employer's pension contribution. */
  opvr: number;
  /** СО, social contributions. */
  so: number;
  /** ООСМС, the employer's health insurance. */
  oosms: number;
  /** СН, social tax. */
  sn: number;
  /** All that the employer pays on top. */
  emp: number;
  /** What the employee costs altogether. */
  cost: number;
  withheld: number;
  /** The norms that were applied. */
  N: Norms<KzNorms>;
}

/** A month's pay. The income tax runs up over the year, as if each month since January had been like this one. */
export function kzPay(amount: number, options: PayOptions = {}): KzPay {
  const N = kz(options.date);
  const inc = accrual(amount);
  const share = (base: number, percent: number) => r2((base * percent) / 100);
  /** The employer's dues have a least base, which holds only where something is accrued. */
  const due = (base: number, percent: number) => (inc ? share(base, percent) : 0);

  const opv = share(Math.min(inc, N.opvCapMzp * N.mzp), N.opv);
  const vosms = share(Math.min(inc, N.vosmsCapMzp * N.mzp), N.vosms);
  const rest = Math.max(0, tidy(inc - opv - vosms));
  const ded = options.ded === false ? 0 : Math.min(N.ipnDedMrp * N.mrp, rest);
  const base = tidy(rest - ded);
  const high = above(N.ipnThrMrp * N.mrp, base * (monthOf(options) - 1), base);
  const ipn = r2(((base - high) * N.ipn + high * N.ipnHigh) / 100);

  const opvr = due(Math.min(Math.max(inc, N.mzp), N.opvrCapMzp * N.mzp), N.opvr);
  const so = due(Math.min(Math.max(inc - opv, N.mzp), N.soMaxMzp * N.mzp), N.so);
  const oosms = share(Math.min(inc, N.oosmsCapMzp * N.mzp), N.oosms);
  const sn = due(Math.max(rest, N.snMinMrp * N.mrp), N.sn);
  const emp = r2(opvr + so + oosms + sn);
  const withheld = r2(opv + vosms + ipn);
  const pay = r2(inc - withheld);
  return { inc, opv, vosms, ded, base, ipn, high, pay, opvr, so, oosms, sn, emp, cost: r2(inc + emp), withheld, N };
}

const MONEY = ['withheld', 'ipn', 'opv', 'vosms', 'pay', 'emp', 'opvr', 'so', 'oosms', 'sn', 'cost'] as const;

/** A month's payroll, counted as that many people with the average pay; `per` is one of them. */
export function kzFot(fot: number, people?: number, options?: PayOptions) {
  const staff = headcount(people);
  const per = kzPay(fot / staff, options);
  return { fot, staff, ...times(staff, per, MONEY), per };
}
