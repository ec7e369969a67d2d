/*
 * Shows the approval requests as cards with buttons to decide at once. queue() reads the requests
 * and gives the heading their number and total, and card() builds each one from the shared
 * approval helpers, so the rules on who may decide stay with those. The bare import of the info
 * module is there for what loading it does.
 */
import { type Approval, BIZ_BY } from '#data';
import { btn, data, empty, html, ic, type Markup, money, sum } from '#kit';
import { apprButtons } from '#modules/approvals/buttons.ts';
import '#modules/approvals/info.ts';
import { apprIcon, decideBy } from '#record-types/approvals/approval.ts';
import { denyMsg, opens, xRows } from '#records';
import { mHead, mNav, mNew, mRow, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** A request, with its whole amount, for a decision by one press. Once decided, it shows what was decided and leaves. */
function card(r: Approval): Markup {
  // reverse() turns the array round in place, so apprButtons has to return a new one at each call,
  // or the order would flip at every drawing. An empty array means that the user can't decide: a
  // lock and the reason take the place of the buttons.
  const buttons = apprButtons(r).reverse();
  return html`<article class="appr panel"${data({ id: r.id })}>
    ${mRow({
      icon: apprIcon(r),
      tone: 'warn',
      title: r.t,
      sub: [r.who, BIZ_BY[r.biz]?.name, decideBy(r)].filter(Boolean).join(', '),
      use: opens('approval', r.id),
    })}
    <div class="sum"><b class="value">${money(r.sum, { full: true })}</b>${btn('Документы', { cls: 'ghost', icon: 'file', a: 'apprInfo', data: { id: r.id }, about: r.t })}</div>
    ${r.why && html`<p>${r.why}</p>`}
    <div class="row">${buttons.length ? buttons : html`${ic('lock')}<small class="grow">${denyMsg('approval', 'edit')}</small>`}</div>
  </article>`;
}

function queue(): Markup {
  // One reading serves the heading, the total and the cards. Two requests of 10 000 and 5 000 make
  // a heading of 2 for 15 000. With none, the heading has no figures and a message fills the
  // queue.
  const requests = xRows('approval');
  return html`
    ${mHead('Ждут решения', requests.length > 0 && `${requests.length} на ${money(sum(requests.map((r) => r.sum)))}`)}
    <div class="m-queue">${
      requests.length
        ? requests.map(card)
        : empty('check2', 'Все решения приняты', 'Новые запросы придут push-уведомлением')
    }</div>`;
}

MS.approvals = {
  title: 'Согласования',
  desc: 'Платежи, бюджеты и найм на согласование. Решение в один тап, карточка уезжает.',
  hints: ['Согласовать', 'Отклонить с причиной', 'Документы'],
  type: 'approval',
  render: () => html`
    ${mNav('Согласования', mNew('approval', 'Новый запрос'))}
    ${queue()}${mxLinks(['apprlog', 'payment'], 'История')}`,
};
