/*
 * Draws the finance overview from key figures, charts and a list of coming payments. The figures
 * and the payment list are exported as functions, so other code can use the same numbers. Amounts
 * such as the rent and the payroll fund are shared between the cost breakdown and the payments.
 * The month-end forecast comes through the monthEnd slot and shows a dash as long as nothing has
 * filled it.
 */
import { TAXCAL, taxPayday } from '#data';
import {
  dStore,
  html,
  ic,
  item,
  type KeyFigure,
  kpi,
  type Markup,
  money,
  monthDay,
  monthName,
  panel,
  sameDay,
  shares,
  slot,
  spokenDay,
  sum,
  today0,
} from '#kit';
import { cash } from '../dashboard/own-part.ts';
import { FUND } from '../hr/payroll-figures.ts';
import { cashFlow } from './cash-flow.ts';
import { profitAndLoss } from './profit-and-loss.ts';
import { receivables } from './receivables.ts';

/** What is paid every month for offices and warehouses, and for servers. */
export const RENT = 136e6;
/**
 * Used for the payment list only; the IT entry of COSTS has an amount of its own.
 */
export const CLOUDS = 21e6;

const COSTS = [
  { name: 'ФОТ', value: FUND },
  { name: 'Маркетинг', value: 238e6 },
  { name: 'Логистика', value: 180e6 },
  { name: 'Аренда', value: RENT },
  { name: 'IT и облака', value: 104e6 },
];

/** What is paid every month, the next payment first. */
export function upcoming() {
  const today = today0();
  // Tells whether a day of the month has passed: on the 12th, the 10th gives 1 and moves to next
  // month, while the 25th gives 0. A payment due today still counts as this month's.
  const monthsTo = (day: number) => (day < today.getDate() ? 1 : 0);
  // The two salary parts are half of the fund each, so together they make up one month's payroll.
  // The advance is named after the month its date falls in, hence the same monthsTo(25) in its
  // label.
  const all: [name: string, day: number, sum: number][] = [
    [`Аванс по зарплате за ${monthName(monthsTo(25))}`, 25, FUND / 2],
    ['Аренда офиса и складов', 1, RENT],
    ['Yandex Cloud и облака', 3, CLOUDS],
    ['Зарплата, вторая часть', 10, FUND / 2],
  ];
  const monthly = all.map(([name, day, sum]) => ({ name, date: monthDay(today, monthsTo(day), day), sum }));
  const date = taxPayday();
  // Adds up all tax forms that are due on the pay day, so they appear as one payment; with no form
  // on that day the sum is 0.
  const taxes = sum(TAXCAL.filter(({ due }) => sameDay(due, date)).map((form) => form.sum));
  // The tax date is worked out separately from the monthly days, so only the sort over the joined
  // list puts it in its place.
  return [...monthly, { name: 'ЕНП: аванс по налогу на прибыль', date, sum: taxes }].sort(
    (a, b) => a.date.getTime() - b.date.getTime(),
  );
}

/** How much money there will be at the end of the month, as the payment calendar says. */
export const monthEnd = slot<() => Pick<KeyFigure, 'value' | 'dl'>>();

/** How much money there is, how it moves, and where that leads. */
export const moneyFigures = (): KeyFigure[] => [
  { label: 'Деньги на счетах', icon: 'bank', ...cash() },
  { label: 'Поступления за неделю', value: money(1.21e9), d: 8.3, dl: 'к прошлой', icon: 'arrowd' },
  { label: 'Платежи за неделю', value: money(8.64e8), d: 3.1, good: false, dl: 'к прошлой', icon: 'arrowu' },
  { label: `Прогноз на ${spokenDay(monthDay(today0(), 1, 0))}`, value: '—', icon: 'line', ...monthEnd.now?.() },
];

/**
 * The amount in the centre is written out, not added up from COSTS, so the two have to be changed
 * together.
 */
const costs = (): Markup =>
  panel('Структура расходов', shares(COSTS, { center: [money(1.07e9), 'в месяц'], fmt: money, size: 150 }), {
    cls: 'c4',
    sub: `Операционные расходы, ${monthName()}`,
  });

const payments = (): Markup =>
  panel(
    'Ближайшие платежи',
    upcoming().map(({ name, date, sum }) =>
      item(
        html`${ic('cal', 18)}<div><b>${name}</b><small>${dStore(date)}</small></div><span class="num">${money(sum)}</span>`,
      ),
    ),
    { cls: 'c4', flush: true },
  );

export const overview = (): Markup => html`<div class="stack">
  <div class="kpis">${moneyFigures().map(kpi)}</div>
  <div class="grid widgets">${cashFlow()}${profitAndLoss()}${receivables()}${costs()}${payments()}</div>
</div>`;
