/*
 * Renders the cash desk tab: balance, today's takings and the limit above the list of cash
 * operations.
 */
import { cashBal, takenToday } from '#data';
import { html, inFull, kpi, type Markup } from '#kit';
import { xView } from '#records';

/** From this sum on, the bank collects the cash. */
const LIMIT = 5_000_000;

/**
 * The figures are fetched on each call, so rendering again updates them. LIMIT is only displayed
 * here.
 */
export const cash = (): Markup => html`<div class="stack">
  <div class="kpis">
    ${kpi({ label: 'Остаток в кассе', value: inFull(cashBal()), icon: 'coins' })}
    ${kpi({ label: 'Приход сегодня', value: inFull(takenToday()), icon: 'arrowd' })}
    ${kpi({ label: 'Лимит кассы', value: inFull(LIMIT), dl: 'сверх лимита — инкассация', icon: 'shield' })}
  </div>
  ${xView('cashop')}
</div>`;
