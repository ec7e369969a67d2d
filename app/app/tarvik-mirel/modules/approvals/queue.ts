/*
 * Renders the queue of approval requests, each with its sum, reason and buttons. The import of
 * info.ts is needed for its side effect: it registers the apprInfo action that the details button
 * of each row calls.
 */
import './info.ts';
import { type Approval, BIZ_BY } from '#data';
import { btn, data, empty, html, type Markup, money, tile } from '#kit';
import { apprIcon, decideBy } from '#record-types/approvals/approval.ts';
import { can, noAccess, opens, xRows } from '#records';
import { apprButtons } from './buttons.ts';

/** A request that waits for a decision, as a row of the queue. */
const apprItem = (r: Approval): Markup => html`<article class="appr"${data({ id: r.id })}>
  ${tile(apprIcon(r), 'warn')}
  <div>
    <div class="end"><b>${money(r.sum)}</b><small>${r.type}, ${decideBy(r)}</small></div>
    <a href="#finance~approval:${r.id}"${data(opens('approval', r.id))}>${r.t}</a>
    <p>${r.who}, ${BIZ_BY[r.biz]?.name}. ${r.why}</p>
  </div>
  <div class="row">${apprButtons(r, 'sm')}${btn('Подробнее', { cls: 'ghost sm', a: 'apprInfo', data: { id: r.id }, about: r.t })}</div>
</article>`;

/** All requests that wait for a decision. */
export function apprList(): Markup {
  // The right to view is checked before any row is read; without it, the notice takes the place of
  // the queue.
  if (!can('approval', 'view')) return noAccess('approval');
  const requests = xRows('approval');
  // The empty state appears only for those who may view requests, so it really means that none is
  // waiting.
  return requests.length
    ? html`${requests.map(apprItem)}`
    : empty('check2', 'Все решения приняты', 'Новые запросы на согласование появятся здесь');
}
