import { ORD_ST } from '#data';
import { html, type Markup, money, tally } from '#kit';
import { xRows, xView } from '#records';

/** The latest orders, and how many of them stand where. */
export function orders(): Markup {
  return html`<div class="row">
      ${tally(ORD_ST, xRows('order'))}
      <span>Сегодня: <b class="num">1 284</b> заказа на ${money(186e6)}</span>
    </div>
    ${xView('order')}`;
}
