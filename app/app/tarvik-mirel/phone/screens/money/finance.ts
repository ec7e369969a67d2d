/*
 * Puts the money screen together from figures computed by the finance module and rows of bank
 * accounts and approvals, and registers it as MS.finance. Each section depends on its own
 * permission: a section that is withheld yields false in place of markup.
 */
import type { BankAccount } from '#data';
import { count, dStore, html, ibtn, initials, type Markup, money, moneyIn, monoTile } from '#kit';
import { flowChart } from '#modules/finance/cash-flow.ts';
import { moneyFigures, upcoming } from '#modules/finance/overview.ts';
import { can, opens, xRows } from '#records';
import { mCard, mNav, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

/** How much money there is, how it moves, and what will be left of it at the end of the month. */
function cash(): Markup {
  // Taken by position, the first and the fourth figure, so a change in the order of moneyFigures
  // changes what this card tells.
  const [now, , , later] = moneyFigures();
  return mCard(
    now.label,
    html`<div class="stack">
      <div><p class="value">${now.value}</p><p class="muted">${now.dl} в валюте</p></div>
      ${flowChart(8, { h: 150, noY: true })}
      <p class="muted">${later.label}: <b>${later.value}</b>${later.dl && `, ${later.dl}`}</p>
    </div>`,
  );
}

const account = ({ id, n, bal, cur, sync, color }: BankAccount): Markup =>
  mRow({
    lead: monoTile(initials(n), color),
    title: n,
    sub: `обновлено ${sync}`,
    right: html`<b class="num">${moneyIn(bal, cur)}</b>`,
    use: opens('bank', id),
  });

function approvals(): Markup | false {
  // Counts the rows that xRows gives, whereas toDecide in requests.ts keeps only those the user
  // may decide. Two of them read "2 ждут решения"; with none, the row stays, in the ok tone.
  const n = xRows('approval').length;
  return (
    can('approval', 'view') &&
    mSec(
      null,
      mRow({
        icon: 'check2',
        tone: n ? 'warn' : 'ok',
        title: 'Согласования',
        sub: n ? `${count(n, 'ждёт', 'ждут', 'ждут')} решения` : 'Все решения приняты',
        use: toScreen('approvals'),
      }),
    )
  );
}

/**
 * Takes the first three as upcoming() orders them, without sorting here. These rows have no use,
 * so they lead nowhere.
 */
const payments = (): Markup =>
  mSec(
    'Ближайшие платежи',
    upcoming()
      .slice(0, 3)
      .map(({ name, date, sum }) =>
        mRow({
          icon: 'cal',
          tone: 'mute',
          title: name,
          sub: dStore(date),
          right: html`<b class="num">${money(sum)}</b>`,
        }),
      ),
  );

MS.finance = {
  title: 'Финансы',
  desc: 'Деньги на всех счетах, движение денег и ближайшие платежи.',
  hints: ['Остатки по банкам', 'Платёж в шторке', 'Согласования'],
  mod: 'finance',
  render() {
    // As on the desktop, these are for those who may see what the holding is owed.
    const isTold = can('invoice', 'view');
    // One answer for both the cash card and the coming payments. The accounts do not depend on it,
    // and the approvals ask for their own right.
    return html`${mNav('Финансы', can('payment', 'create') && ibtn('send', 'xlNew', 'Новый платёж', { data: { t: 'payment' } }))}
      ${isTold && cash()}
      ${approvals()}
      ${mSec('Счета', xRows('bank').map(account))}
      ${isTold && payments()}
      ${mxLinks(['invoice', 'payment', 'approval', 'bank', 'doc'])}`;
  },
};
