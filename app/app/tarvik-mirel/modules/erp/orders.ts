import { ORD_ST } from '#data';
import { fmx, html, type Markup, money, pill } from '#kit';
import { xRows, xView } from '#records';

/** The latest orders, and how many of them stand where. */
export function orders(): Markup {
  const count = (status: string) => xRows('order').filter(({ st }) => st === status).length;
  return html`<div class="row">
      ${ORD_ST.map(([st, label, tone]) => pill(html`${label} <b class="num">${fmx(count(st))}</b>`, tone))}
      <span>Сегодня: <b class="num">1 284</b> заказа на ${money(186e6)}</span>
    </div>
    ${xView('order')}`;
}
