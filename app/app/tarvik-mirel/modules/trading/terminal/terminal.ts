/*
 * Puts the trading terminal together: the tape above, then the watch list, chart, order form,
 * order book and the table of deals. `by-price.ts` and `placing.ts` are imported for what they
 * register when loaded, not for a value. Which table is shown is kept in `S.deals`; a click on a
 * tab sets it and has the screen drawn again.
 */
import { ORDERS_T, POSITIONS } from '#data';
import { A, html, type Markup, panel, S, tabsHTML } from '#kit';
import { refresh } from '#shell';
import './by-price.ts';
import { marketChart } from './market-chart.ts';
import { obHTML } from './order-book.ts';
import { orderForm } from './order-form.ts';
import { orders } from './orders.ts';
import './placing.ts';
import { positions } from './positions.ts';
import { tape } from './tape.ts';
import { trades } from './trades.ts';
import { wlHTML } from './watch-list.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** What the table below the chart shows. */
    deals: string;
  }
}
S.deals = 'positions';

function deals(): Markup {
  // The keys are the same words as the ids of the tabs below, since `S.deals` picks the function
  // by its key.
  const tables: Record<string, () => Markup> = { positions, orders, trades };
  const tabs = tabsHTML(
    [
      ['positions', 'Позиции', POSITIONS.length],
      ['orders', 'Ордера', ORDERS_T.length],
      ['trades', 'История'],
    ],
    S.deals,
    { a: 'dealsTab' },
    'deals',
  );
  const table = html`<div role="tabpanel" id="deals">${tables[S.deals]()}</div>`;
  return panel(null, table, { cls: 'deals', flush: true, acts: tabs });
}

A.dealsTab = ({ dataset: { t = '' } }) => {
  S.deals = t;
  refresh();
};

export const terminal = (): Markup => html`
  ${tape()}
  <div class="desk">${wlHTML()}${marketChart()}${orderForm()}${obHTML()}${deals()}</div>`;
