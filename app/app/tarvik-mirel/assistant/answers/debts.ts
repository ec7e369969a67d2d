/*
 * Registers the finance answer on what clients still owe: the total, the overdue part and a table
 * of the largest debts. The total and the table come from one list of unpaid invoices, while the
 * overdue number and sum come from late().
 */
import { isLate, owed } from '#data';
import { fmtD, html, money, sum, tableHTML } from '#kit';
import { xShown } from '#records';
import { recordLink, whose } from './parts.ts';
import { addTopics } from './topics.ts';
import { late } from './waiting.ts';

addTopics({
  words: 'должны должен должна должник задолж долг дебитор просроч неоплач оплачен',
  unless: 'задач проект я. мы.',
  module: 'finance',
  answer() {
    const due = xShown('invoice').filter((r) => owed(r) > 0);
    if (!due.length) return { html: html`<p>Клиенты оплатили все счета.</p>` };
    const { number, total } = late();
    // toSorted copies, so due keeps its order. The sum in the text is taken over due and not over
    // these five rows, so with six or more unpaid invoices it exceeds what the table adds up to.
    const largest = due.toSorted((a, b) => owed(b) - owed(a)).slice(0, 5);
    return {
      html: html`<p>Клиенты ещё не оплатили счета ${whose()} на <b>${money(sum(due.map(owed)))}</b>${
        number > 0 && html`, просрочено <b>${money(total)}</b>`
      }.</p>
          ${tableHTML(
            [
              { l: 'Клиент', r: ({ id, cl }) => recordLink('invoice', id, cl) },
              {
                l: 'Оплатить до',
                r: (r) => html`<span class="${isLate(r) && 'toned err'}">${fmtD(r.due)}</span>`,
              },
              { l: 'Долг', r: (r) => money(owed(r)), num: true },
            ],
            largest,
          )}`,
      acts: [
        ...(number ? [['Отправить напоминания', 'do:dunning'] as const] : []),
        ['Открыть счета', 'go:finance.invoices'],
      ],
    };
  },
});
