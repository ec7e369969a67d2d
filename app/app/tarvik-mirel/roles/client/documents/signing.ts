import { CL } from '#data';
import { A, btn, closeModal, field, html, ic, inp, note, openModal, optsHTML, toast } from '#kit';
import { openedKey } from '#record-types/documents/signing.ts';
import { guardChange, xAudit, xGet, xLog, xNotify, xUpdate } from '#records';
import { finishLater } from '../../portals/finish-later.ts';

/** Who can sign for the client, and with which certificate. */
const signers = (): [signer: string, holder: string, text: string][] => [
  [CL.contact, CL.contact.split(' ').reverse().join(' '), 'УКЭП руководителя (УЦ ФНС России)'],
  ['сотрудник по МЧД', `Сотрудник ${CL.legal}`, 'По МЧД'],
];

A.clSign = () => {
  const doc = xGet('doc', CL.contract);
  if (!doc || !guardChange('client')) return;
  if (doc.st === 'signed') return void toast('Договор уже подписан', 'info');
  openModal({
    title: 'Подписание УКЭП',
    sub: doc.n,
    size: 'sm',
    body: html`<form id="sign" class="stack">
      ${note('lock', 'Подпись выполняется через КриптоПро ЭЦП Browser plug-in: УКЭП руководителя или подпись сотрудника по машиночитаемой доверенности (МЧД). Ключ не покидает ваш компьютер.')}
      <div class="field"><span class="fl">Сертификат</span>${optsHTML('cert', signers())}</div>
      ${field('ПИН-код токена', inp('pin', 'ПИН-код Рутокена или JaCarta', '', 'password', html`autocomplete="off"`), 'Демо-ключ: его ПИН-код задаёт первая подпись')}
    </form>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}<button class="btn pri" form="sign" data-a="clSignOk">${ic('key')}Подписать</button>`,
  });
};

A.clSignOk = async (button) => {
  const signer = await openedKey(button);
  if (!signer) return;
  closeModal(true);
  toast('КриптоПро: проверка сертификата и подписание…', 'info');
  finishLater(1000, () => sign(signer));
};

function sign(signer: string): Parameters<typeof toast> {
  const doc = xGet('doc', CL.contract);
  if (!doc || doc.st === 'signed') return ['Договор уже подписан или удалён', 'warn'];
  xUpdate('doc', doc.id, { st: 'signed' });
  xLog('doc', doc.id, `Подписан УКЭП клиентом: ${signer}, ${CL.co}`);
  xNotify({
    ic: 'signature',
    sev: 'ok',
    t: `${CL.co} подписал ${doc.n}`,
    d: `УКЭП ${signer}, сертификат УЦ ФНС России`,
    route: 'finance',
    rec: ['doc', doc.id],
  });
  xAudit('Клиент подписал документ УКЭП', doc.n, 'ok');
  return ['Договор подписан обеими сторонами и вступил в силу'];
}
