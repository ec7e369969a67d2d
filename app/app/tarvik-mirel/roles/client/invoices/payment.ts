import { clInvoice, type Invoice, owed, TAX } from '#data';
import {
  A,
  btn,
  closeModal,
  facts,
  field,
  fmtD,
  html,
  ibtn,
  inFull,
  inp,
  type Markup,
  money,
  note,
  openModal,
  panes,
  qrSVG,
  rub,
  toast,
} from '#kit';
import { clientPaid } from '#record-types/client/paid.ts';
import { payeeOf } from '#record-types/printing/requisites.ts';
import { guardChange, xAudit } from '#records';
import { finishLater } from '../../portals/finish-later.ts';

/** The ways to pay, as the seller reads them. */
const QR = 'QR по СБП';
const TRANSFER = 'банковский перевод';
const CARD = 'карта';

/** What is still to be paid of an invoice. */
const due = (r: Invoice): number => TAX.r2(owed(r));

/** The button that says that the client has paid. It carries the amount: the invoice may change before the money comes. */
const paidBtn = (r: Invoice, way: string, label: string, icon?: string): Markup =>
  btn(label, { cls: 'pri', icon, a: 'clPaid', data: { id: r.id, way, sum: due(r) } });

const byQr = (r: Invoice): Markup => html`<div class="empty">
  ${qrSVG(r.id)}
  <b>Отсканируйте QR в приложении своего банка</b>
  <p>Оплата по СБП из СберБизнеса, Т-Бизнеса, Альфа-Бизнеса и других банков. Сумма и назначение платежа подставятся автоматически, оплата отразится в кабинете за минуту.</p>
  ${paidBtn(r, QR, 'Я оплатил')}
</div>`;

/** What the payment is for, as the seller's books need it. */
function purpose(r: Invoice): string {
  const { id, vat = TAX.docVat() } = r;
  return `Оплата по счёту ${id}, ${TAX.rate(vat) ? `в т.ч. НДС ${rub(TAX.vatIn(due(r), vat))}` : 'без НДС'}`;
}

function byTransfer(r: Invoice): Markup {
  const { n, bin, kpp, bank, bik, iban, ks } = payeeOf(r.biz);
  // A sole trader has no КПП, and of some banks only the name is known.
  const lines: [name: string, value: string, isCode?: boolean][] = [
    ['Получатель', n],
    ['ИНН', bin, true],
    ['КПП', kpp, true],
    ['Банк', [bank, bik && `БИК ${bik}`].filter(Boolean).join(', ')],
    ['Расчётный счёт', iban, true],
    ['Корр. счёт', ks, true],
    ['Назначение платежа', purpose(r)],
  ];
  const line = ([name, value, isCode]: (typeof lines)[number]) =>
    [
      name,
      html`<div class="row" style="flex-wrap:nowrap">${isCode ? html`<code>${value}</code>` : html`<span>${value}</span>`}${ibtn('copy', 'copy', 'Скопировать', { cls: 'ghost xs', s: 14, data: { copy: value }, about: name })}</div>`,
    ] as const;
  return html`${facts(lines.filter(([, value]) => value).map(line))}
  <div class="row">
    <span class="grow"></span>${btn('Скачать счёт', { icon: 'download', a: 'clInvDl', data: { id: r.id } })}
    ${paidBtn(r, TRANSFER, 'Платёжка отправлена')}
  </div>`;
}

const byCard = (r: Invoice): Markup => html`
  ${field('Номер карты', inp('card', '0000 0000 0000 0000', '2204 5813 9076 1452', 'text', html`inputmode="numeric" autocomplete="cc-number"`))}
  ${field('Срок', inp('exp', 'ММ/ГГ', '09/28', 'text', html`autocomplete="cc-exp"`))}
  ${paidBtn(r, CARD, `Оплатить ${inFull(due(r))}`, 'lock')}
  ${note('shield', 'Платёж защищён 3-D Secure. Данные карты не хранятся в Tarvik Mirel')}`;

A.clPay = ({ dataset: { id } }) => {
  const r = clInvoice(id);
  if (!r || !owed(r) || !guardChange('client')) return;
  openModal({
    title: `Оплата счёта ${r.id}`,
    sub: `${inFull(due(r))} · оплатить до ${fmtD(r.due)}`,
    noFocus: true,
    body: panes([
      ['QR по СБП', byQr(r)],
      ['Банковский перевод', byTransfer(r)],
      ['Корпоративная карта', byCard(r)],
    ]),
  });
};

A.clPaid = ({ dataset: { id, way = '', sum } }) => {
  if (!guardChange('client')) return;
  closeModal(true);
  const isSlow = way === TRANSFER;
  toast(isSlow ? 'Ждём поступления: банк обработает платёж в течение часа' : 'Платёж обрабатывается…', 'info');
  finishLater(isSlow ? 1800 : 900, () => receive(id, way, Number(sum)));
};

/** The client pays by QR what is left of an invoice. */
export function payByQr(r: Invoice): void {
  receive(r.id, QR, due(r));
}

/** The money comes. Meanwhile the invoice may have been paid in another way, or annulled. */
function receive(id: string | undefined, way: string, amount: number): Parameters<typeof toast> {
  const r = clInvoice(id);
  if (!r || due(r) !== amount) return [`Платёж не прошёл: счёт ${id} уже оплачен или изменился`, 'warn'];
  clientPaid(r, amount, way);
  xAudit('Клиент оплатил счёт', `${id}, ${money(amount)}`, 'ok');
  return [`Счёт ${id} оплачен. Спасибо! УПД придёт по ЭДО и появится в документах`];
}
