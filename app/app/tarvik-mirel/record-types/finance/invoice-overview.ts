import { type Invoice, owed } from '#data';
import { dDiff, fmtD, html, type Markup, note, rub } from '#kit';
import { ENT, xFmt, xLinesTotHTML } from '#records';

function term({ st, paid, due }: Invoice): string {
  if (st === 'paid') return `Оплачен ${fmtD(paid)}`;
  if (st === 'overdue') return `Просрочен на ${Math.abs(dDiff(due) ?? 0)} дн.`;
  return `Срок ${fmtD(due, { rel: true })}`;
}

/** What has to be paid until when, and for what. */
export const invoiceOverview = (r: Invoice): Markup => html`
  <div>
    <span class="muted">К оплате</span>
    <div class="value">${rub(r.sum)}</div>
    <span class="muted">${term(r)}</span>
  </div>
  ${r.st === 'paid' && owed(r) > 0 && note('alert', `Оплачено ${rub(r.payAmt!)}, осталось ${rub(owed(r))}`, 'warn')}
  ${xFmt(ENT.invoice!.F.lines!, r.lines)}
  <p style="text-align:end">${xLinesTotHTML(r.lines, r.vat, !!r.incl)}</p>
  ${r.esf && note('okc', `${r.esf} выставлен и отправлен покупателю через оператора ЭДО (Контур.Диадок)`, 'ok')}`;
