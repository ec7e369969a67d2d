import type { Ticket } from '#data';
import { count, html } from '#kit';
import { cnt, xRows } from '#records';
import { recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

/** The minutes in "1 ч 20 мин". */
function minutes({ sla }: Ticket): number {
  const [hours, rest] = [/(\d+) ч/, /(\d+) мин/].map((unit) => Number(unit.exec(sla)?.[1] ?? 0));
  return hours * 60 + rest;
}

export const aboutSupport: Topic = {
  words: 'обращен поддержк sla. тикет жалоб',
  module: 'support',
  answer() {
    const open = xRows('ticket').filter(({ st }) => st === 'open');
    const urgent = open.filter(({ pri }) => pri === 'high').length;
    const [first] = open.toSorted((a, b) => minutes(a) - minutes(b));
    return {
      html: first
        ? html`<p>Открыто <b>${cnt('ticket', open.length)}</b>${urgent > 0 && `, ${count(urgent, 'срочное', 'срочных', 'срочных')}`}.</p>
            <p>Раньше всех ждёт ответа ${first.cust}: ${recordLink('ticket', first.id, first.subj)}. По SLA осталось <b>${first.sla}</b>.</p>`
        : html`<p>Открытых обращений нет.</p>`,
      acts: [['Открыть поддержку', 'go:support']],
    };
  },
};
