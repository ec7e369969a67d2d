/*
 * Shows a receipt in a modal, either right after payment or when somebody opens it again. Both
 * ways lead through showReceipt, which has slip build the paper from the receipt, its seller and
 * its VAT rate. The change and the document number are worked out from the record each time and
 * are not stored.
 */
import { lineSum, POS_RC, PT_OP, type Receipt, RU_REG, type SoldItem, TAX } from '#data';
import { $, A, btn, hhmm, html, ic, isoDay, type Markup, openModal, type Piece, qrSVG, rub, says } from '#kit';
import { posOrg, posRcFix } from './seller.ts';

/** The cash register and its fiscal drive. */
const REGISTER = '0001234567012345';
const DRIVE = '7380440700123456';
const TAX_SERVICE = 'nalog.gov.ru';

/** The cash that the buyer has got back. */
const change = ({ got, sum }: Receipt): number => Math.max(0, TAX.r2(got - sum));

/**
 * A falsy text gets no paragraph, so callers can pass parts that may be missing, such as the
 * subdivision of a point.
 */
const rows = (texts: readonly Piece[]): Markup => html`${texts.map((text) => text && html`<p>${text}</p>`)}`;

const sumRow = (label: string, sum: string, cls = ''): Markup =>
  html`<div class="${cls}"><dt>${label}</dt><dd class="num">${sum}</dd></div>`;

function lineRow(line: SoldItem, vat: string): Markup {
  const { n, q, p, mark, vol } = line;
  return html`<li><span>${mark && '[М+] '}${n}<small>${q} × ${rub(p)} · ${vat}${vol && ' · ЕГАИС'}</small></span><b class="num">${rub(lineSum(line))}</b></li>`;
}

/** What the tax service checks a receipt by. */
function checkCode({ at, sum, fp }: Receipt, fd: number): string {
  // Date and time lose their hyphens and colons, so T14:05 becomes T1405.
  const paid = new Date(at);
  const time = `${isoDay(paid)}T${hhmm(paid)}`.replace(/[-:]/g, '');
  return `t=${time}&s=${sum}&fn=${DRIVE}&i=${fd}&fp=${fp}&n=1`;
}

/** A receipt as the buyer reads it, from top to bottom. */
function slip(receipt: Receipt): Markup {
  const { id, at, pt, shift, no, vat, lines, sum, disc, card, cashier, by, pay, got, fp, ret } = receipt;
  const { n, inn, reg } = posOrg(receipt);
  // The last six characters of the id as a number, without leading zeros: 000123 gives 123. The
  // pattern and the printed line both use this value, so they agree.
  const fd = Number(id.slice(-6));
  const rate = TAX.vatLabel(vat);
  const back = change(receipt);
  const paidAt = new Date(at).toLocaleString('ru-RU', { dateStyle: 'short', timeStyle: 'short' });
  const codes = lines.some(({ mark }) => mark) && ', коды выведены из оборота';
  return html`<article class="receipt">
    <header>${rows([
      html`<b>КАССОВЫЙ ЧЕК · ПРИХОД${ret && ' · возвращён'}</b>`,
      `${n}, ИНН ${inn}`,
      PT_OP[pt],
      pt,
      `СНО: ${RU_REG()[reg]}`,
      `${shift ? `Смена ${shift} · Чек № ${no} · ` : ''}${paidAt}`,
    ])}</header>
    <ul>${lines.map((line) => lineRow(line, rate.replace('Без', 'без')))}</ul>
    <dl>
      ${disc > 0 && sumRow(`Скидка${card && ` · ${card}`}`, `−${rub(disc)}`)}
      ${sumRow('ИТОГ', rub(sum), 'total')}
      ${!!TAX.rate(vat) && sumRow(`Сумма ${rate}`, rub(TAX.vatIn(sum, vat)))}
      ${sumRow(by === 'cash' ? 'НАЛИЧНЫМИ' : `БЕЗНАЛИЧНЫМИ · ${pay}`, rub(got || sum))}
      ${back > 0 && sumRow('Сдача', rub(back))}
    </dl>
    <p>Кассир: ${cashier}</p>
    <footer>${qrSVG(checkCode(receipt, fd), 96, 'QR-код')}<div>
      ${rows([`РН ККТ ${REGISTER}`, `ФН ${DRIVE} · ФД ${fd}`, `ФП ${fp}`, `ОФД: «Платформа ОФД» · ${TAX_SERVICE}`])}
      <p class="toned ok">${ic('check', 14)} Чек передан в ОФД и ФНС${codes}</p>
    </div></footer>
  </article>`;
}

/** Shows a receipt. A fresh one has just been paid: the next buyer waits. */
export function showReceipt(receipt: Receipt, fresh?: boolean): void {
  const back = change(receipt);
  const modal = openModal({
    title: fresh ? 'Оплачено' : `Чек ${receipt.id}`,
    sub: fresh && `${receipt.pay}${back ? ` · сдача ${rub(back)}` : ''}`,
    size: 'sm',
    body: slip(receipt),
    foot: html`${btn('На почту', { data: says('Электронный чек отправлен покупателю') })}
      ${btn(fresh ? 'Следующий покупатель' : 'Закрыть', { cls: 'pri', a: 'closeModal' })}`,
  });
  // With the focus here, Enter goes on to the next buyer. It also has to be inside the modal for
  // readNext, which closes a receipt by the selector .modal:focus-within.
  $('footer > .pri', modal)?.focus();
}

// The rates are filled in before the receipt is looked up and drawn, because slip reads vat
// straight from the record and has no fallback for a missing one.
A.posShow = ({ dataset: { id } }) => {
  posRcFix();
  const receipt = POS_RC.find((receipt) => receipt.id === id);
  if (receipt) showReceipt(receipt);
};
