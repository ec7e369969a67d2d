/*
 * Renders the fixed-asset tab: three totals computed from the 'fasset' rows, placed above the
 * record view of the same type.
 */
import { html, kpi, type Markup, money, sum } from '#kit';
import { xRows, xView } from '#records';

export function assets(): Markup {
  const all = xRows('fasset');
  // Rows with st 'off' drop out of the monthly depreciation only; their cost and residual value
  // still count in the other two totals.
  const used = all.filter(({ st }) => st !== 'off');
  return html`<div class="stack">
    <div class="kpis">
      ${kpi({ label: 'Первоначальная стоимость', value: money(sum(all.map((r) => r.cost))), icon: 'box' })}
      ${kpi({ label: 'Остаточная стоимость', value: money(sum(all.map((r) => r.res))), icon: 'coins' })}
      ${kpi({ label: 'Амортизация в месяц', value: money(sum(used.map((r) => r.dep))), icon: 'percent' })}
    </div>
    ${xView('fasset')}
  </div>`;
}
