/*
 * Sums up an order's shifts as four figures, and weighs its open places against the free workers
 * of the same position to word a hint.
 */
import { JOB_BOARD, OS_WORKERS, type StaffOrder } from '#data';
import { fmx, type Markup, money, plural, stats } from '#kit';
import { hoursOf, shiftsOf, unbilled } from './hours.ts';

/** What an order has brought so far. */
export function orderOverview(r: StaffOrder): Markup {
  const shifts = shiftsOf(r);
  // These hours count even before the client confirms them: 100 hours at a rate of 500 and a pay
  // of 400 make a margin of 10 000.
  const hours = hoursOf(shifts);
  return stats([
    ['Укомплектовано', `${fmx(r.filled)} из ${fmx(r.qty)}`],
    ['Отработано часов', fmx(hours)],
    ['К выставлению', money(hoursOf(unbilled(shifts)) * r.rate)],
    ['Маржа', money(hours * (r.rate - r.pay))],
  ]);
}

/** Whether those who are free could do it. */
export function orderHint({ pos, qty, filled }: StaffOrder): string {
  // With 5 wanted and 3 found, 2 are missing; a single free worker then leaves a shortage of 1.
  const missing = qty - filled;
  if (missing <= 0) return 'заявка укомплектована, следите за отметками прихода.';
  const free = OS_WORKERS.filter((worker) => worker.st === 'free' && worker.pos === pos).length;
  const workers = plural(free, 'исполнитель', 'исполнителя', 'исполнителей');
  const advice =
    free >= missing
      ? 'Можно укомплектовать заявку сегодня.'
      : `Не хватает ${fmx(missing - free)}: разместите вакансию на ${JOB_BOARD} и в Telegram-канале.`;
  return `свободно ${fmx(free)} ${workers} с должностью «${pos}». ${advice}`;
}
