/*
 * Answers a question about support with the count of open tickets, the high-priority ones among
 * them and the ticket whose deadline comes first.
 */
import { count, html } from '#kit';
import { cnt, xRows } from '#records';
import { recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutSupport: Topic = {
  words: 'обращен поддержк sla. тикет жалоб',
  module: 'support',
  answer() {
    const open = xRows('ticket').filter(({ st }) => st === 'open');
    const urgent = open.filter(({ pri }) => pri === 'high').length;
    // Tickets without a deadline are dropped before the sort, so `first` can be undefined while
    // tickets are open, and the sentence about it is then left out.
    const [first] = open.filter(({ till }) => till).sort((a, b) => a.till! - b.till!);
    return {
      html: open.length
        ? html`<p>Открыто <b>${cnt('ticket', open.length)}</b>${urgent > 0 && `, ${count(urgent, 'срочное', 'срочных', 'срочных')}`}.</p>
            ${first && html`<p>Раньше всех ждёт ответа ${first.cust}: ${recordLink('ticket', first.id, first.subj)}. ${first.till! > Date.now() ? html`По SLA осталось <b>${first.sla}</b>` : 'Срок по SLA прошёл'}.</p>`}`
        : html`<p>Открытых обращений нет.</p>`,
      acts: [['Открыть поддержку', 'go:support']],
    };
  },
};
