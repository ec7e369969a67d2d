/*
 * Shows the client's invoices: three key figures above a table in which each invoice can be
 * downloaded and, while something is owed, paid. The figures and the rows are worked out from the
 * present data at every call, so they change together after a payment. What is owed decides the
 * overdue total, the remainder of a part payment and whether there is a button to pay. The buttons
 * pass on only the invoice's id, and clPay looks the invoice up again.
 */
import { clDebt, clInvoices, INV_ST, type Invoice, isOverdue, owed } from '#data';
import {
  btn,
  empty,
  fmtD,
  html,
  ibtn,
  inFull,
  kpi,
  type Markup,
  money,
  nameHTML,
  panel,
  pillOf,
  sum,
  tableHTML,
} from '#kit';
import { changeButton } from '#records';

/** What the client had paid this year before the first invoice that is known here. */
const PAID_BEFORE = 186_000_000;

/**
 * Adds up one number for each invoice; the function passed in returns 0 for those that don't
 * count. With 500 owed on an overdue invoice and 300 on one still in time, the overdue figure is
 * 500.
 */
const total = (of: (r: Invoice) => number): number => sum(clInvoices().map(of));

/** What can be done with an invoice: the client has it as a file, or pays it. */
const buttons = (r: Invoice): Markup => html`<div class="acts end">
  ${ibtn('download', 'clInvDl', 'Скачать счёт', { data: { id: r.id }, about: r.id })}
  ${owed(r) > 0 && changeButton('client', 'Оплатить', { cls: 'pri sm', a: 'clPay', data: { id: r.id }, about: r.id })}
</div>`;

function table(): Markup {
  const rows = clInvoices();
  if (!rows.length) return empty('receipt', 'Счетов пока нет', 'Счёт появится здесь, когда менеджер подтвердит заказ');
  return tableHTML<Invoice>(
    [
      { l: 'Счёт', r: ({ id }) => html`<b>${id}</b>` },
      { l: 'Дата', r: ({ date }) => fmtD(date), cls: 'extra' },
      { l: 'Оплатить до', r: (r) => html`<span class="${isOverdue(r) && 'toned err'}">${fmtD(r.due)}</span>` },
      {
        l: 'Сумма',
        num: true,
        // Only a part-paid invoice shows two amounts: one of 1,000 with 600 still owed shows 1,000
        // and the remaining 600 beside it.
        r: (r) => (r.st === 'part' ? nameHTML(inFull(r.sum), `осталось ${inFull(owed(r))}`) : inFull(r.sum)),
      },
      { l: 'Статус', r: ({ st }) => pillOf(INV_ST, st) },
      { l: '', r: buttons },
    ],
    rows,
  );
}

/**
 * An invoice without payAmt counts as 0 paid. Without that default a single unpaid invoice would
 * turn the yearly total into NaN.
 */
export const invoices = (): Markup => html`<div class="stack">
  <div class="kpis">
    ${kpi({ label: 'К оплате', value: money(clDebt()), icon: 'wallet' })}
    ${kpi({ label: 'Просрочено', value: money(total((r) => (isOverdue(r) ? owed(r) : 0))), icon: 'alert' })}
    ${kpi({ label: 'Оплачено за год', value: money(PAID_BEFORE + total(({ payAmt = 0 }) => payAmt)), icon: 'okc' })}
  </div>
  ${panel('Счета', table(), { flush: true, acts: btn('Акт сверки', { icon: 'scale', cls: 'sm', a: 'clRecon' }) })}
</div>`;
