/*
 * Shows the supplier's company details and its certificates, and renews a certificate that is
 * about to end. The button carries the certificate's index, the handler finds the entry by it, and
 * the change itself is made under the certificate's name once the delay is over.
 */
import { VD, VD_CERTS } from '#data';
import { A, dateStr, dDiff, facts, fmtD, html, item, type Markup, panel, tile, toast } from '#kit';
import { changeButton, guardChange, keptTable, xRedraw } from '#records';
import { finishLater } from '../portals/finish-later.ts';
import './requisites.ts';

const setCertificate = keptTable('supplierPapers', VD_CERTS, 'n');

type Certificate = (typeof VD_CERTS)[number];

/** Whether a certificate holds for less than thirty days more, or no longer. */
export const endsSoon = ({ to }: Certificate): boolean => (dDiff(to) ?? 0) < 30;

function certificate(one: Certificate, i: number): Markup {
  // At 29 days left the certificate is marked and gets the upload button, at 30 it isn't. A date
  // that dDiff can't count from is taken as 0 days and marked too.
  const isOld = endsSoon(one);
  return item(html`${tile('award', isOld ? 'warn' : 'ok')}
    <div><b>${one.n}</b><small>действует до ${fmtD(one.to)}${isOld && ' · обновите документ'}</small></div>
    ${isOld && changeButton('vendor', 'Загрузить', { icon: 'upload', cls: 'sm', a: 'vdCert', data: { i }, about: one.n })}`);
}

const code = (text: string): Markup => html`<code>${text}</code>`;

export const company = (): Markup => html`<div class="grid">
  ${panel(
    'Реквизиты',
    facts([
      ['Компания', VD.legal],
      ['ИНН', code(VD.bin)],
      ['КПП', code(VD.kpp)],
      ['Банк', VD.bank],
      ['БИК', code(VD.bik)],
      ['Расчётный счёт', code(VD.iban)],
      ['Контакт', `${VD.contact}, ${VD.ph}`],
      ['Почта', VD.email],
    ]),
    { cls: 'c6', acts: changeButton('vendor', 'Изменить', { icon: 'edit', a: 'vdReq' }) },
  )}
  ${panel('Документы компании', VD_CERTS.map(certificate), { cls: 'c6', flush: true })}
</div>`;

A.vdCert = ({ dataset: { i } }) => {
  // The index comes back from the dataset as text. If it is missing, Number gives NaN, no entry is
  // found and nothing happens.
  const one = VD_CERTS[Number(i)];
  if (!one || !guardChange('vendor')) return;
  toast('Загружаю документ…', 'info');
  // The work may run before the 800 ms are over, when the persona changes or the page closes. What
  // it returns are the arguments of the final toast.
  finishLater(800, () => {
    setCertificate(one.n, { to: dateStr(365) });
    xRedraw();
    return ['Документ загружен, Mirel проверил срок и номер'];
  });
};
