import { type Invoice, isLate, isPaid, owed } from '#data';
import { type Column, count, fmtD, html, money, S, sum, tableHTML } from '#kit';
import { xShown } from '#records';
import { bizCur } from '#shell';
import { recordLink, whose } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { late } from './waiting.ts';

/** So many invoices are named; their screen shows the others. */
const MOST = 5;

const OPEN = ['Открыть счета', 'go:finance.invoices'] as const;
const client: Column<Invoice> = { l: 'Клиент', r: ({ id, cl }) => recordLink('invoice', id, cl) };

export const aboutDebts: Topic[] = [
  {
    words: 'оплачен оплатил',
    unless: 'не. недел',
    module: 'finance',
    answer() {
      const paid = xShown('invoice').filter(isPaid);
      return {
        html: paid.length
          ? html`<p>По счетам ${whose()} пришли деньги: ${count(paid.length, 'счёт', 'счёта', 'счетов')}.</p>
              ${tableHTML<Invoice>([client, { l: 'Оплачено', r: ({ payAmt }) => money(payAmt ?? 0), num: true }], paid.slice(0, MOST))}`
          : html`<p>Оплаченных счетов ${whose()} пока нет.</p>`,
        acts: [OPEN],
      };
    },
  },
  {
    words: 'должны должен должна должник задолж долг дебитор просроч неоплач оплачен оплатил',
    unless: 'задач проект сдел заказ недел я. мы.',
    module: 'finance',
    answer() {
      const due = xShown('invoice').filter((r) => owed(r) > 0);
      if (!due.length)
        return {
          html: html`<p>Клиенты ${whose()} оплатили все счета.</p>`,
          acts: [...(bizCur() ? [['А холдингу?', 'ask:Кто должен холдингу?'] as const] : []), OPEN],
        };
      const { number, total } = late();
      return {
        html: html`<p>Клиенты ещё не оплатили счета ${whose()} на <b>${money(sum(due.map(owed)))}</b>${
          number > 0 && html`, просрочено <b>${money(total)}</b>`
        }.</p>
          ${tableHTML<Invoice>(
            [
              client,
              {
                l: 'Оплатить до',
                r: (r) => html`<span class="${isLate(r) && 'toned err'}">${fmtD(r.due)}</span>`,
              },
              { l: 'Долг', r: (r) => money(owed(r)), num: true },
            ],
            due.sort((a, b) => owed(b) - owed(a)).slice(0, MOST),
          )}`,
        acts: [['Отправить напоминания', `do:dunning:${S.biz}`], OPEN],
      };
    },
  },
];
