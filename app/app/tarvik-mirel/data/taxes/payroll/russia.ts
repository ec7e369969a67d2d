import { sum } from '#kit';
import type { When } from '../dates.ts';
import { type RuYear, ru } from '../norms/in-force.ts';
import { r2 } from '../rounding.ts';
import { above, accrual, headcount, monthOf, type PayOptions, times } from './month.ts';

export interface RuPay {
  /** Accrued. */
  inc: number;
  /** НДФЛ, the income tax. */
  ndfl: number;
  /** Paid out. */
  pay: number;
  /** The employer's insurance contributions. */
  ins: number;
  /** The employer's injury insurance. */
  injury: number;
  /** All that the employer pays on top. */
  emp: number;
  /** What the employee costs altogether. */
  cost: number;
  withheld: number;
  /** The norms that were applied. */
  N: RuYear;
}

/** The income tax of a year, and what each rate of the scale takes: [rate, income taxed at it, tax]. */
export function ruNdfl(income: number, when?: When): { t: number; parts: [rate: number, part: number, tax: number][] } {
  const total = accrual(income);
  const parts: [number, number, number][] = [];
  let reached = 0;
  for (const [limit, rate] of ru(when).ndfl) {
    const part = Math.min(total, limit) - reached;
    if (part > 0) parts.push([rate, part, (part * rate) / 100]);
    reached = limit;
  }
  return { t: r2(sum(parts.map(([, , tax]) => tax))), parts };
}

/** The contributions on a payment, when `before` has been paid since January. */
function general(N: RuYear, before: number, amount: number): number {
  const over = above(N.base, before, amount);
  return ((amount - over) * N.insRate + over * N.insOver) / 100;
}

/** The same for a small business: the reduced rate on all that is above 1.5 minimum wages. */
function reduced(N: RuYear, before: number, amount: number): number {
  const low = Math.min(amount, 1.5 * N.mrot);
  return general(N, before, low) + ((amount - low) * N.mspRate) / 100;
}

/** A month's pay. Tax and contributions run up over the year, as if each month since January had been like this one. */
export function ruPay(amount: number, options: PayOptions = {}): RuPay {
  const N = ru(options.date);
  const month = monthOf(options);
  const inc = accrual(amount);
  const before = inc * (month - 1);
  const ndfl = r2(ruNdfl(inc * month, options.date).t - ruNdfl(before, options.date).t);
  const ins = r2((options.msp ? reduced : general)(N, before, inc));
  const injury = r2((inc * N.injury) / 100);
  const emp = r2(ins + injury);
  return { inc, ndfl, pay: r2(inc - ndfl), ins, injury, emp, cost: r2(inc + emp), withheld: ndfl, N };
}

/** A month's payroll, counted as that many people with the average pay; `per` is one of them. */
export function ruFot(fot: number, people?: number, options?: PayOptions) {
  const staff = headcount(people);
  const per = ruPay(fot / staff, options);
  return { fot, staff, ...times(staff, per, ['withheld', 'ndfl', 'pay', 'ins', 'injury', 'emp', 'cost']), per };
}

/** The employer's contributions on a month's payroll: of an average month, with the reduced rate of the given one. */
export function ruIns(fot: number, people?: number, options: PayOptions = {}): number {
  if (options.ausn) return 0;
  const N = ru(options.date);
  const staff = headcount(people);
  const inc = accrual(fot) / staff;
  const each = options.msp ? reduced(N, inc * (monthOf(options) - 1), inc) : general(N, 0, 12 * inc) / 12;
  return r2(each * staff);
}
