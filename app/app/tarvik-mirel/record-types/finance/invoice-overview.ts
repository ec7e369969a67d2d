import { type Invoice, isOverdue, isPaid, owed, TAX } from '#data';
import { dDiff, fmtD, html, type Markup, note, rub } from '#kit';
import { ENT, xFmt, xLinesTotHTML } from '#records';
import { transferOf } from './transfer-document.ts';

function term(r: Invoice): string {
  if (r.st === 'paid') return `Оплачен ${fmtD(r.paid)}`;
  if (isOverdue(r)) return `Просрочен на ${Math.abs(dDiff(r.due) ?? 0)} дн.`;
  return `Срок ${fmtD(r.due, { rel: true })}`;
}

/** Says it when a payment was less than the invoice, or more, or came although nobody had to pay. */
function difference(r: Invoice): Markup | false {
  const { sum, payAmt = 0 } = r;
  if (!isPaid(r)) return payAmt > 0 && note('alert', `По счёту уже поступило ${rub(payAmt)}`, 'warn');
  const rest = sum - payAmt;
  const what = rest > 0 ? `осталось ${rub(rest)}` : `лишние ${rub(-rest)}`;
  return Math.abs(rest) > 1 && note('alert', `Оплачено ${rub(payAmt)}, ${what}`, 'warn');
}

/** What is still to be paid, also of a draft for which money has come already; of all others, the sum. */
const toPay = (r: Invoice): number => owed(r) || Math.max(0, TAX.r2(r.sum - (r.st === 'draft' ? (r.payAmt ?? 0) : 0)));

/** What has to be paid until when, and for what. */
export function invoiceOverview(r: Invoice): Markup {
  const transfer = transferOf(r);
  return html`
  <div>
    <span class="muted">${owed(r) > 0 || r.st === 'draft' ? 'К оплате' : 'Сумма счёта'}</span>
    <div class="value">${rub(toPay(r))}</div>
    <span class="muted">${term(r)}</span>
  </div>
  ${difference(r)}
  ${xFmt(ENT.invoice!.F.lines!, r.lines)}
  <p style="text-align:end">${xLinesTotHTML(r.lines, r.vat, !!r.incl)}</p>
  ${transfer && note('okc', `${transfer} выставлен и отправлен покупателю через оператора ЭДО (Контур.Диадок)`, 'ok')}`;
}
