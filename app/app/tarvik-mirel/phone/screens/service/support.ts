import type { Ticket } from '#data';
import { av, empty, html, type Markup } from '#kit';
import { slaHTML } from '#record-types/support/ticket.ts';
import { xRows } from '#records';
import { mNav, mNew, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

const row = (r: Ticket): Markup =>
  mRow({
    lead: av(r.cust, 38),
    title: r.subj,
    sub: `${r.cust}, ${r.ch}`,
    right: html`<small>${slaHTML(r)}</small>`,
    use: toScreen('ticket', r.id),
  });

MS.support = {
  title: 'Поддержка',
  desc: 'Обращения клиентов со сроками SLA, переписка и ответы от Mirel.',
  hints: ['Обращения по SLA', 'Чат с клиентом'],
  mod: 'support',
  render() {
    const open = xRows('ticket').filter(({ st }) => st !== 'closed');
    return html`
      ${mNav('Поддержка', mNew('ticket', 'Новое обращение'))}
      ${mSec('Открытые', open.length ? open.map(row) : empty('check2', 'Открытых обращений нет'))}
      ${mxLinks(['ticket'])}`;
  },
};
