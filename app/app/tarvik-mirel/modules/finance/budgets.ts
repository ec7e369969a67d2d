/*
 * Shows this month's budgets as a table and a chart, and lets those who may edit payments change a
 * plan in place. Changed plans are kept apart from BUDGETS, under the name of the item, and planOf
 * lays them over the original figures. The table, the share spent and the chart all read through
 * planOf, so a change followed by a refresh reaches all three.
 */
import { BUDGETS, type Budget } from '#data';
import {
  A,
  chart,
  fmtInt,
  html,
  inp,
  type Markup,
  money,
  monthName,
  panel,
  parseMoney,
  prog,
  tableHTML,
  toast,
  validate,
} from '#kit';
import { can, demoValue } from '#records';
import { refresh } from '#shell';

/** The plans that people have changed, by item. */
const plans = demoValue<Record<string, unknown>>('budgetPlans', {});

/**
 * A missing, zero or unreadable entry falls back to the plan in the budget data, as Number then
 * gives 0 or NaN.
 */
export const planOf = ({ d, p }: Budget): number => Number(plans.get()[d]) || p;

/**
 * The row index keeps the names of the inputs apart, and data-d tells budEdit which item is meant.
 * Without the right to edit, the cell holds just the number.
 */
function plan(budget: Budget, i: number): Markup {
  const value = fmtInt(planOf(budget));
  if (!can('payment', 'edit')) return html`${value}`;
  const use = html`aria-label="План ${budget.d}" inputmode="decimal" autocomplete="off" data-ch="budEdit" data-d="${budget.d}"`;
  return html`<div class="field">${inp(`plan${i}`, '', value, 'text', use)}</div>`;
}

function spent(budget: Budget): Markup {
  // The limits themselves belong to the milder tone: 104 spent of 100 gives 104% and a warning,
  // exactly 105% is still a warning, and exactly 98% is fine. The tone uses the unrounded share,
  // so 105.2% is an error though it reads 105%.
  const share = (budget.f / planOf(budget)) * 100;
  const tone = share > 105 ? 'err' : share > 98 ? 'warn' : 'ok';
  return html`<span class="share">${prog(share, tone)}<span class="num">${Math.round(share)}%</span></span>`;
}

const table = (): Markup =>
  tableHTML(
    [
      { l: 'Статья', k: 'd' },
      { l: 'План, ₽', r: plan, num: true, w: 180 },
      { l: 'Факт', r: ({ f }) => money(f), num: true },
      { l: 'Исполнение', r: spent },
    ],
    BUDGETS,
    { cls: 'budgets' },
  );

const comparison = (): Markup =>
  chart(
    'bar',
    {
      labels: BUDGETS.map(({ d }) => d.split(' ')[0]),
      series: [
        { name: 'План', values: BUDGETS.map(planOf) },
        { name: 'Факт', values: BUDGETS.map(({ f }) => f) },
      ],
    },
    { h: 280, yfmt: money },
  );

export const budgets = (): Markup => html`<div class="stack">
  ${panel(`Бюджеты на ${monthName()}`, table(), { sub: can('payment', 'edit') && 'План можно изменить прямо в таблице', flush: true })}
  ${panel('План и факт', comparison())}
</div>`;

A.budEdit = (input: HTMLInputElement) => {
  const { d = '' } = input.dataset;
  const sum = Math.round(parseMoney(input.value));
  // Text that parses to NaN fails here too, because NaN is no safe integer. Rounding comes first,
  // so 999.6 passes as 1000.
  const isRight = Number.isSafeInteger(sum) && sum >= 1000;
  const field = input.parentElement!;
  validate(field, [[input.id, 'Введите сумму от 1 000 ₽, например 250 млн', () => isRight]]);
  // What is wrong stays there to be mended, whatever else changes on the screen.
  field.toggleAttribute('data-busy', !isRight);
  if (!isRight) return;
  // The copy keeps the plans of the other items; setting just this one would drop them.
  plans.set({ ...plans.get(), [d]: sum });
  input.value = fmtInt(sum);
  refresh();
  toast(`План по статье «${d}» обновлён`);
};
