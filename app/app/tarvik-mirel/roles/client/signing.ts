/*
 * Lets the client sign the contract that CL.contract names. clSign opens a dialog with the
 * certificates and a PIN field, and its button runs clSignOk, which obtains the signer, closes the
 * dialog and a second later calls sign. That marks the document as signed, then adds to its
 * history, notifies finance and writes the audit entry. The contract is looked up through unsigned
 * both before the dialog and before the write.
 */
import { CL, type Doc } from '#data';
import { A, btn, closeModal, field, html, ic, inp, note, openModal, optsHTML, toast } from '#kit';
import { openedKey } from '#record-types/documents/signing.ts';
import { DB, guardChange, xAudit, xGet, xLog, xNotify, xUpdate } from '#records';

/** Who can sign for the client, and with which certificate. */
const signers = (): [signer: string, holder: string, text: string][] => [
  [CL.contact, CL.contact.split(' ').reverse().join(' '), 'УКЭП руководителя (УЦ ФНС России)'],
  ['сотрудник по МЧД', `Сотрудник ${CL.legal}`, 'По МЧД'],
];

/** The contract with the client, while it waits for the client's signature. */
function unsigned(): Doc | undefined {
  // There are two ways to get nothing: a signed contract is reported to the user, while one that
  // isn't found ends the action without a message.
  const doc = xGet('doc', CL.contract);
  if (doc?.st === 'signed') toast('Договор уже подписан', 'info');
  else return doc ?? undefined;
}

A.clSign = () => {
  // The right is checked first, so without it the contract isn't looked up and no word about its
  // state appears.
  const doc = guardChange('client') && unsigned();
  if (!doc) return;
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
  // Without a signer the function stops before closeModal, so it leaves the form open for another
  // try.
  const signer = await openedKey(button);
  if (!signer) return;
  closeModal(true);
  toast('КриптоПро: проверка сертификата и подписание…', 'info');
  // Only the signer's name is carried over the delay; sign fetches the contract itself.
  setTimeout(() => sign(signer), 1000);
};

async function sign(signer: string): Promise<void> {
  // During the delay the contract may have been signed elsewhere. The second lookup keeps it from
  // being logged, announced and audited twice.
  const doc = unsigned();
  if (!doc) return;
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
  // What the browser couldn't keep isn't reported as done.
  if (await DB.flush()) toast('Договор подписан обеими сторонами и вступил в силу');
}
