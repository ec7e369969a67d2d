import { POS_OFD, POS_RC, type Receipt, TAX } from '#data';
import { $, A, btn, html, inFull, type Markup, open, openModal, says } from '#kit';
import './print.ts';
import { posOrg } from './seller.ts';
import { type Slip, slipHTML } from './slip.ts';
import { posRcFix, rcVat } from './vat.ts';

const REGISTER = 'РН ККТ 0006100231847042 · ФН 7380440700123456';
const TAX_SERVICE = 'nalog.gov.ru';

/** The cash that the buyer has got back. */
const change = ({ got, sum }: Receipt): number => Math.max(0, got - sum);

function slipOf(receipt: Receipt): Slip {
  const { id, pt, sum, disc, card, cashier, fp } = receipt;
  const { n, inn, kpp, sno, op } = posOrg(pt, receipt.org);
  const vat = rcVat(receipt);
  const back = change(receipt);
  const paidAt = new Date(receipt.at).toLocaleString('ru-RU', { dateStyle: 'short', timeStyle: 'short' });
  return {
    seller: [
      html`<b>${n}</b>`,
      `ИНН ${inn}${kpp && ` · КПП ${kpp}`}`,
      pt,
      op,
      sno && `СНО: ${sno}${cashier && ` · Кассир: ${cashier}`}`,
      REGISTER,
    ],
    about: [html`Кассовый чек · приход${receipt.ret && html` · <b>возвращён</b>`}`, `№ ${id} · ${paidAt}`],
    lines: receipt.lines.map(({ n, q, p }) => ({ n, about: `${q} × ${inFull(p)}`, sum: inFull(q * p) })),
    sums: [
      ...(disc ? [{ l: `Скидка${card && ` · ${card}`}`, sum: `−${inFull(disc)}` }] : []),
      { l: 'Итого', sum: inFull(sum), total: true },
      { l: `${TAX.rate(vat) ? 'в т. ч. ' : ''}${TAX.vatLabel(vat)}`, sum: inFull(TAX.vatIn(sum, vat)) },
      { l: receipt.pay, sum: inFull(receipt.got || sum) },
      ...(back ? [{ l: 'Сдача', sum: inFull(back) }] : []),
    ],
    code: fp,
    signs: [`ФП ${fp}`, `ОФД: ${POS_OFD}`, `Сайт ФНС: ${TAX_SERVICE}`],
    sent: 'Чек передан в ОФД',
  };
}

/** Shows a receipt. A fresh one has just been paid: the next buyer waits. */
export function showSlip(receipt: Receipt, fresh: boolean | undefined, slip: Slip, buttons: Markup): void {
  const back = change(receipt);
  const modal = openModal({
    title: fresh ? 'Оплачено' : `Чек ${receipt.id}`,
    sub: fresh && `${receipt.pay}${back ? ` · сдача ${inFull(back)}` : ''}`,
    size: 'sm',
    body: slipHTML(slip),
    foot: html`${buttons}${btn(fresh ? 'Следующий покупатель' : 'Закрыть', { cls: 'pri', a: 'closeModal' })}`,
  });
  $('footer > .pri', modal)?.focus();
}

/** Opens a receipt, by the rules of the cash register that has made it. */
export const posReceipt = open((receipt: Receipt, fresh?: boolean): void =>
  showSlip(
    receipt,
    fresh,
    slipOf(receipt),
    html`${btn('Печать', { a: 'posPrint', data: { id: receipt.id } })}
      ${btn('В WhatsApp', { data: says('Чек отправлен покупателю в WhatsApp') })}`,
  ),
);

A.posShow = ({ dataset: { id } }) => {
  posRcFix();
  const receipt = POS_RC.find((receipt) => receipt.id === id);
  if (receipt) posReceipt(receipt);
};
