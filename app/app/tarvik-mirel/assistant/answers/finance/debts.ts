/*
 * Answers who owes money and who has paid, from the invoices. The first topic needs a client's
 * name in the question and sums up that client alone; the other two speak of the invoices that
 * xShown gives, either paid or still owed. Debts go through one table, largest first and cut to
 * MOST rows, while the sums and counts in the text cover all matching invoices.
 */
import { type Invoice, isOverdue, isPaid, owed } from '#data';
import { type Column, fmtD, html, type Markup, money, S, sum, tableHTML } from '#kit';
import { cnt, xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { MOST, recordLink, whose } from '../../wording/parts.ts';
import { nameIn } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';
import { overdueInvoices } from './waiting.ts';

const OPEN = ['Открыть счета', 'go:finance.invoices'] as const;
/**
 * Both columns link to the same invoice. A table across clients starts with the client, and a
 * table for one client starts with the invoice number, as the name would repeat in every row.
 */
const client: Column<Invoice> = { l: 'Клиент', r: ({ id, cl }) => recordLink('invoice', id, cl) };
const number: Column<Invoice> = { l: 'Счёт', r: ({ id }) => recordLink('invoice', id, id) };

/** The largest of these invoices, with what is missing. */
const unpaid = (invoices: readonly Invoice[], first: Column<Invoice>): Markup =>
  tableHTML<Invoice>(
    [
      first,
      { l: 'Оплатить до', r: (r) => html`<span class="${isOverdue(r) && 'toned err'}">${fmtD(r.due)}</span>` },
      { l: 'Долг', r: (r) => money(owed(r)), num: true },
    ],
    invoices.toSorted((a, b) => owed(b) - owed(a)).slice(0, MOST),
  );

export const aboutDebts: Topic[] = [
  {
    words: 'должны должен должна должник задолж долг оплат неоплач заплат вернет вернут',
    module: 'finance',
    type: 'invoice',
    ofOne: true,
    answer(question) {
      // Names come from company records and from invoices, so a client that appears only on an
      // invoice is found too. A name may occur twice in this list.
      const clients = [...xRows('company').map(({ n }) => n), ...xRows('invoice').map(({ cl }) => cl)];
      const one = nameIn(question, clients);
      if (!one) return;
      // The name has to equal `cl` exactly. Rows come from xRows here, not from xShown as in the
      // other two topics.
      const all = xRows('invoice').filter(({ cl }) => cl === one);
      const due = all.filter((r) => owed(r) > 0);
      // This sum covers paid and unpaid invoices alike, and an invoice without `payAmt` adds 0. It
      // is mentioned only when nothing is owed.
      const paid = sum(all.map(({ payAmt = 0 }) => payAmt));
      // The overdue sum is a part of the debt, not an addition to it: with 300 and 200 owed and
      // the second overdue, the answer gives a debt of 500, of which 200 is overdue.
      const overdue = sum(due.filter(isOverdue).map(owed));
      return {
        html: due.length
          ? html`<p>Долг ${one}: <b>${money(sum(due.map(owed)))}</b>${overdue > 0 && html`, просрочено <b>${money(overdue)}</b>`}.</p>${unpaid(due, number)}`
          : html`<p>Неоплаченных счетов у ${one} нет${paid > 0 && html`, оплачено <b>${money(paid)}</b>`}.</p>`,
        acts: [OPEN],
      };
    },
  },
  {
    words: 'оплачен оплатил заплатил',
    unless: 'не. недел',
    module: 'finance',
    type: 'invoice',
    answer() {
      // The count in the text is of all paid invoices, while the table shows the first MOST of
      // them in their given order.
      const paid = xShown('invoice').filter(isPaid);
      return {
        html: paid.length
          ? html`<p>По счетам ${whose()} пришли деньги: ${cnt('invoice', paid.length)}.</p>
              ${tableHTML<Invoice>([client, { l: 'Оплачено', r: ({ payAmt }) => money(payAmt ?? 0), num: true }], paid.slice(0, MOST))}`
          : html`<p>Оплаченных счетов ${whose()} пока нет.</p>`,
        acts: [OPEN],
      };
    },
  },
  {
    words: 'должны должен должна должник задолж долг дебитор просроч неоплач оплачен оплатил заплатил платят задержива',
    unless: 'задач проект сдел заказ недел я. мы. аптек лекарств',
    module: 'finance',
    type: 'invoice',
    answer() {
      const due = xShown('invoice').filter((r) => owed(r) > 0);
      // With nothing owed the answer ends here. The button that asks about the whole holding is
      // offered only while a single business is selected.
      if (!due.length)
        return {
          html: html`<p>Клиенты ${whose()} оплатили все счета.</p>`,
          acts: [bizCur() && ['А холдингу?', 'ask:Кто должен холдингу?'], OPEN],
        };
      // overdueInvoices starts from the same xShown rows as `due`, so both sums are about the same
      // set of invoices.
      const { number, total } = overdueInvoices();
      return {
        html: html`<p>Клиенты ещё не оплатили счета ${whose()} на <b>${money(sum(due.map(owed)))}</b>${
          number > 0 && html`, просрочено <b>${money(total)}</b>`
        }.</p>
          ${unpaid(due, client)}`,
        acts: [['Отправить напоминания', `do:dunning:${S.biz}`], OPEN],
      };
    },
  },
];
