/*
 * Lists the support requests that aren't closed and opens one in the ticket screen at a press.
 * render places the frame of the long list, or a message if nothing is open, and mount fills that
 * frame from a fresh call of open().
 */
import { type Ticket, TKT_ST } from '#data';
import { av, empty, html, type Markup, pillOf } from '#kit';
import { slaHTML } from '#record-types/support/ticket.ts';
import { drawRuns, longList, xRows } from '#records';
import { mNav, mNew, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

/** A request with how long the customer still waits, unless they are to answer. */
function row(r: Ticket): Markup {
  // One of the two places in the row is filled, not both: an 'open' ticket shows its time left on
  // the right, and any other shows its status.
  const isOurs = r.st === 'open';
  return mRow({
    lead: av(r.cust, 36),
    title: r.subj,
    sub: `${r.cust}, ${r.ch}`,
    right: isOurs && html`<small>${slaHTML(r)}</small>`,
    status: !isOurs && pillOf(TKT_ST, r.st),
    use: toScreen('ticket', r.id),
  });
}

/**
 * Lets through every status but 'closed', so tickets that wait for the customer stay in the list
 * too.
 */
const open = () =>
  longList(
    xRows('ticket').filter(({ st }) => st !== 'closed'),
    row,
  );

MS.support = {
  title: 'Поддержка',
  desc: 'Обращения клиентов со сроками SLA, переписка и ответы от Mirel.',
  hints: ['Обращения по SLA', 'Чат с клиентом'],
  mod: 'support',
  render() {
    const { items, frame } = open();
    return html`
      ${mNav('Поддержка', mNew('ticket', 'Новое обращение'))}
      ${mSec('Открытые', items.length ? frame : empty('check2', 'Открытых обращений нет'))}
      ${mxLinks(['ticket'])}`;
  },
  mount: (body) => drawRuns(body, open()),
};
