/*
 * Answers how many invoices were issued, for how much, and how much of that is still unpaid, for
 * the months named in the question or for all time.
 */
import { owed } from '#data';
import { html, money, monthDay, parseRu, sum, today0 } from '#kit';
import { cnt, xShown } from '#records';
import { whose } from '../../wording/parts.ts';
import { monthsAgo, OTHER_TIME } from '../times.ts';
import type { Topic } from '../topics.ts';

export const aboutInvoices: Topic = {
  words: 'счета. счетов. счет.',
  unless: 'банк остат баланс деньг денег расчетн',
  module: 'finance',
  type: 'invoice',
  answer(question) {
    const months = monthsAgo(question);
    // A single NaN among the months means the time wasn't understood. The filter by month is then
    // dropped altogether, and OTHER_TIME opens the answer.
    const isKnown = !months.some(Number.isNaN);
    const starts = isKnown ? months.map((ago) => monthDay(today0(), -ago).getTime()) : [];
    // Drafts and cancelled invoices don't count as issued. Both sides of the comparison go through
    // monthDay and getTime, because `includes` would compare Date objects by identity and find no
    // match.
    const issued = xShown('invoice').filter(
      ({ st, date }) =>
        st !== 'draft' && st !== 'cancel' && (!starts.length || starts.includes(monthDay(parseRu(date)!, 0).getTime())),
    );
    return {
      html: html`<p>${!isKnown && OTHER_TIME}Клиентам ${whose()} ${starts.length ? 'за это время' : 'всего'} ${
        issued.length
          ? html`выставлено <b>${cnt('invoice', issued.length)}</b> на <b>${money(sum(issued.map((r) => r.sum)))}</b>, не оплачено <b>${money(sum(issued.map(owed)))}</b>`
          : 'счетов не выставлено'
      }.</p>`,
      acts: [['Открыть счета', 'go:finance.invoices']],
    };
  },
};
