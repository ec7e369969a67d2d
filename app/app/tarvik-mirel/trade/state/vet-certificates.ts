/*
 * Lists veterinary certificates with their key figures and handles redeeming and returning them.
 * Stored rows are first combined with their receipt and the supplier's name by now, and both the
 * table and the button handlers work on the result. Redeeming takes one of two paths: a
 * certificate with a receipt is redeemed by changing that receipt, one without is changed itself.
 * Both handlers begin with waiting, which finds the row afresh and checks the right to change it.
 */
import { RCPTS, type VetCertificate, VSD_ST, VSDS } from '#data';
import { A, fmtD, fmx, html, inStatus, kpi, type Markup, panel, pillOf, tableHTML, toast } from '#kit';
import { changeButton, guardChange, keptTable, undoToast, xAsk, xAudit, xEnterAll, xGet } from '#records';
import { refresh } from '#shell';

const keepCertificate = keptTable('vetCertificates', VSDS, 'id');

const receiptOf = ({ rcpt }: VetCertificate) => RCPTS.find(({ id }) => id === rcpt);

/** How a certificate stands now: one that came with a receipt was redeemed if that says so. */
function now(certificate: VetCertificate): VetCertificate {
  const receipt = receiptOf(certificate);
  // The name found in the records wins; the stored one serves when the lookup gives nothing.
  const named = { ...certificate, from: xGet(...certificate.by)?.n ?? certificate.from };
  // A redeemed receipt overrides the state stored with the certificate and supplies the date. This
  // is why redeeming through the receipt needs no write to the certificate.
  return receipt?.vsd === 'Погашен' ? { ...named, st: 'done', date: receipt.date } : named;
}

export const vetCertificates = (): VetCertificate[] => VSDS.map(now);

/** What was redeemed within a month besides the certificates that are known here. */
const REDEEMED_BEFORE = 63;

function figures(all: VetCertificate[]): Markup {
  return html`<div class="kpis">
    ${kpi({ label: 'Ожидают гашения', value: inStatus(all, 'wait'), dl: 'без гашения продукцию нельзя использовать', icon: 'clock' })}
    ${kpi({ label: 'Погашено за месяц', value: REDEEMED_BEFORE + inStatus(all, 'done'), icon: 'check2' })}
    ${kpi({ label: 'Поставщиков', value: 3, icon: 'factory' })}
    ${kpi({ label: 'Среднее время гашения', value: '18 мин', dl: 'после приёмки', icon: 'timer' })}
  </div>`;
}

/**
 * Gives false once a certificate has been decided, which leaves the cell empty. The id put into
 * the button's data is what waiting reads back.
 */
const buttons = ({ id, st }: VetCertificate): Markup | false =>
  st === 'wait' &&
  html`<div class="acts">
    ${changeButton('gov', 'Погасить', { cls: 'sm pri', a: 'vsdBurn', data: { id }, about: id })}
    ${changeButton('gov', 'Возврат', { cls: 'sm', a: 'vsdRet', data: { id }, about: id })}
  </div>`;

const supplier = (name: string): Markup => html`<span class="clamp">${name}</span>`;

export function certificates(): Markup {
  const all = vetCertificates();
  return html`${figures(all)}${panel(
    null,
    tableHTML(
      [
        { l: 'ВСД', r: ({ id }) => html`<code>${id}</code>` },
        { l: 'Продукция', r: ({ prod, from }) => html`${prod}<small class="folded">${supplier(from)}</small>` },
        { l: 'Поставщик', r: ({ from }) => supplier(from), cls: 'extra' },
        { l: 'Объём', k: 'vol', cls: 'extra' },
        { l: 'Дата', r: ({ date }) => html`<span class="num">${fmtD(date, { rel: true })}</span>` },
        { l: 'Статус', r: ({ st, back }) => html`${pillOf(VSD_ST, st)}${back && html`<small>${back}</small>`}` },
        { l: '', r: buttons },
      ],
      all,
    ),
    { flush: true },
  )}`;
}

/** The certificate that a button is about, while it waits and the user may decide about it. */
function waiting({ dataset }: HTMLElement): VetCertificate | false | undefined {
  // Searches the current rows instead of relying on the button, which may have been drawn before
  // the state changed. An unknown or already decided certificate gives undefined before
  // guardChange is reached, and a refusal gives a falsy result too, so callers need one check.
  const certificate = vetCertificates().find(({ id, st }) => id === dataset.id && st === 'wait');
  return certificate && guardChange('gov') && certificate;
}

A.vsdBurn = (el) => {
  const certificate = waiting(el);
  if (!certificate) return;
  const { id, prod } = certificate;
  const receipt = receiptOf(certificate);
  const entry = ['Погасил ВСД', `${id}, ${prod}`] as const;
  const said = `ВСД ${id} погашен: продукция принята и доступна кофейням`;
  // Here the receipt holds the fact, so the change is entered there together with the message and
  // the log entry. Returning keeps the steps below from storing and logging the same redemption
  // again.
  if (receipt) {
    xEnterAll('rcpt', 'vsd', [[receipt.id, { vsd: 'Погашен' }]], () => said, { entry });
    return;
  }
  keepCertificate(id, { ...certificate, st: 'done' });
  xAudit(...entry);
  undoToast(said, () => {
    // Puts back the row as it was read before the change, still in the state 'wait'.
    keepCertificate(id, certificate);
    refresh();
  });
  refresh();
};

A.vsdRet = (el) => {
  const certificate = waiting(el);
  if (!certificate) return;
  const { id, prod, from } = certificate;
  // Expects a number and a unit with one space between: '12.5 кг' gives 12.5 as the upper limit
  // and the default, and 'кг' as the unit. A decimal comma would make the number NaN.
  const [volume, unit] = certificate.vol.split(' ');
  const all = Number(volume);
  xAsk({
    title: 'Возвратный ВСД',
    sub: `${prod}, ${from}`,
    fields: [
      { k: 'vol', l: 'Объём к возврату', t: 'number', unit, req: true, min: 0.1, max: all, def: all },
      {
        k: 'why',
        l: 'Причина',
        t: 'select',
        opts: ['Нарушена температура хранения', 'Истекает срок годности', 'Повреждена упаковка'],
        def: 'Нарушена температура хранения',
      },
    ],
    ok: 'Оформить',
    onOk({ vol, why }) {
      // Meanwhile the warehouse may have redeemed it.
      if (!waiting(el)) return;
      const part = `${fmx(vol, 2)} ${unit}`;
      // The whole certificate turns to 'ret' even when part of the volume goes back; the part is
      // kept in the text. Returning 5 of 12 кг for damaged packaging stores '5 кг: повреждена
      // упаковка'.
      keepCertificate(id, { ...certificate, st: 'ret', back: `${part}: ${why.toLowerCase()}` });
      toast(`Возвратный ВСД оформлен, поставщик заберёт ${part}`);
      refresh();
    },
  });
};
