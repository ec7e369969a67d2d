import { CL, SALES, type Sale } from '#data';
import { A, btn, closeModal, field, html, ic, inp, note, openModal, optsHTML, toast } from '#kit';
import { openedKey } from '#record-types/documents/signing.ts';
import { guardChange, xAudit, xGet, xLog, xNotify, xUpdate } from '#records';
import { finishLater } from '../../portals/finish-later.ts';

/** The client's purchases whose transfer documents (УПД) have come. One that was turned down is on its way back. */
export const transfers = (): Sale[] => SALES.filter(({ cp, esf, edo }) => cp === CL.co && esf && edo !== 'rej');

/** Something that the client can sign. */
interface Paper {
  type: 'doc' | 'sale';
  n: string;
  /** What its record holds once it is signed, and what the client reads then. */
  signed: object;
  told: string;
}

/** The contract, or the transfer document of a sale, as long as it isn't signed. */
function unsigned(id: string): Paper | undefined {
  const contract = id === CL.contract ? xGet('doc', id) : undefined;
  if (contract && contract.st !== 'signed') {
    const told = 'Договор подписан обеими сторонами и вступил в силу';
    return { type: 'doc', n: contract.n, signed: { st: 'signed' }, told };
  }
  const sale = transfers().find((one) => one.id === id && one.edo !== 'sign');
  if (!sale) return;
  const n = `УПД № ${sale.esf}`;
  return { type: 'sale', n, signed: { edo: 'sign' }, told: `${n} подписан` };
}

const signedMsg = (id: string): string => `${id === CL.contract ? 'Договор' : 'УПД'} уже подписан`;

/** Who can sign for the client, and with which certificate. */
const signers = (): [signer: string, holder: string, text: string][] => [
  [CL.contact, CL.contact.split(' ').reverse().join(' '), 'УКЭП руководителя (УЦ ФНС России)'],
  ['сотрудник по МЧД', `Сотрудник ${CL.legal}`, 'По МЧД'],
];

A.clSign = ({ dataset: { id = '' } }) => {
  if (!guardChange('client')) return;
  const paper = unsigned(id);
  if (!paper) return void toast(signedMsg(id), 'info');
  openModal({
    title: 'Подписание УКЭП',
    sub: paper.n,
    size: 'sm',
    body: html`<form id="sign" class="stack">
      ${note('lock', 'Подпись выполняется через КриптоПро ЭЦП Browser plug-in: УКЭП руководителя или подпись сотрудника по машиночитаемой доверенности (МЧД). Ключ не покидает ваш компьютер.')}
      <div class="field"><span class="fl">Сертификат</span>${optsHTML('cert', signers())}</div>
      ${field('ПИН-код токена', inp('pin', 'ПИН-код Рутокена или JaCarta', '', 'password', html`autocomplete="off"`), 'Демо-ключ: его ПИН-код задаёт первая подпись')}
    </form>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}<button class="btn pri" form="sign" data-a="clSignOk" data-id="${id}">${ic('key')}Подписать</button>`,
  });
};

A.clSignOk = async (button) => {
  const signer = await openedKey(button);
  if (!signer) return;
  closeModal(true);
  toast('КриптоПро: проверка сертификата и подписание…', 'info');
  finishLater(1000, () => sign(button.dataset.id!, signer));
};

function sign(id: string, signer: string): Parameters<typeof toast> {
  const paper = unsigned(id);
  if (!paper) return [`${signedMsg(id)} или удалён`, 'warn'];
  const { type, n, signed, told } = paper;
  xUpdate(type, id, signed);
  xLog(type, id, `Подписан УКЭП клиентом: ${signer}, ${CL.co}`);
  xNotify({
    ic: 'signature',
    sev: 'ok',
    t: `${CL.co} подписал ${n}`,
    d: `УКЭП ${signer}, сертификат УЦ ФНС России`,
    route: type === 'doc' ? 'finance' : 'trade',
    rec: [type, id],
  });
  xAudit('Клиент подписал документ УКЭП', n, 'ok');
  return [told];
}
