/*
 * Draws the costs tab: a bar chart of recent expenses by kind beside the list of expenses. The two
 * weeks limit the chart; the list is given no such period.
 */
import { VEXP_KINDS } from '#data';
import { empty, hbars, html, type Markup, money, panel, sum } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { xRows, xView } from '#records';

/** What the fleet costs, by what the money goes for and one by one. */
export function costs(): Markup {
  const all = xRows('vexp').filter(({ date }) => isRecent(date, 14));
  const sums = VEXP_KINDS.map((l) => ({ l, v: sum(all.filter(({ kind }) => kind === l).map((r) => r.sum)) }));
  // Kinds that add up to 0 get no bar. If none is left, the message takes the place of the chart.
  const bars = sums.filter(({ v }) => v);
  const body = bars.length ? hbars(bars, { fmt: money }) : empty('coins', 'Пока нет расходов');
  return html`<div class="grid">
    ${panel('Расходы по видам', body, { cls: 'c4 short', sub: 'За последние 2 недели' })}
    ${xView('vexp', { cls: 'c8' })}
  </div>`;
}
