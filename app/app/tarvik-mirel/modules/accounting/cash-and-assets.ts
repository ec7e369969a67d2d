/*
 * Renders two accounting tabs, the cash desk and the fixed assets. Each reads its rows anew when
 * called, reduces them to key figures and puts these above the record view of the same type. The
 * two share no state.
 */
import { cashBal } from '#data';
import { dDiff, html, inFull, kpi, type Markup, money, sum } from '#kit';
import { xRows, xView } from '#records';

/** From this sum on, the bank collects the cash. */
const LIMIT = 5_000_000;

export function cash(): Markup {
  // An operation counts only if it is incoming, done and dated today (a day difference of 0), so a
  // receipt not yet done doesn't raise the figure.
  const today = xRows('cashop').filter(({ kind, st, date }) => kind === 'in' && st === 'done' && dDiff(date) === 0);
  return html`<div class="stack">
    <div class="kpis">
      ${kpi({ label: 'Остаток в кассе', value: inFull(cashBal()), icon: 'coins' })}
      ${kpi({ label: 'Приход сегодня', value: inFull(sum(today.map((r) => r.sum))), icon: 'arrowd' })}
      ${kpi({ label: 'Лимит кассы', value: inFull(LIMIT), dl: 'сверх лимита — инкассация', icon: 'shield' })}
    </div>
    ${xView('cashop')}
  </div>`;
}

export function assets(): Markup {
  const all = xRows('fasset');
  // Assets with st 'off' no longer add to the monthly depreciation, but they stay in both value
  // totals.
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
