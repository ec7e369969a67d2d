import { type Doc, isTrader, PEOPLE, ruOrg, withInitials, workingCompanies } from '#data';
import {
  $,
  A,
  btn,
  type Dialog,
  EMPTY,
  field,
  formVals,
  html,
  ic,
  inp,
  keepFocus,
  type Markup,
  openModal,
  optsHTML,
  place,
  tile,
  toast,
  validate,
} from '#kit';
import { guard, xAudit, xGet, xLog, xUpdate } from '#records';
import { pinFits, renewKey } from './key-holder.ts';

/** How long the check of a certificate takes. */
const CHECK = 1400;

/** The end of a certificate that is renewed every year in that month: "03.2027". */
function renewal(month: number): string {
  const now = new Date();
  const year = now.getFullYear() + Number(now.getMonth() >= month);
  return `${String(month).padStart(2, '0')}.${Math.max(year, 2027)}`;
}

/** The founder's certificates: of a person with a power of attorney, and of a sole trader. */
function certificates(): [certificate: string, holder: string, text: string][] {
  const { name } = PEOPLE[0];
  const [given, family] = name.split(' ');
  const holder = `${family} ${given}`;
  const traders = workingCompanies().filter((r) => isTrader(r) && r.dir === name);
  return [
    `физлицо и МЧД от ${ruOrg().n}, ГОСТ, до ${renewal(3)}`,
    ...traders.map((r) => `${withInitials(r)}, УЦ ФНС, до ${renewal(12)}`),
  ].map((text) => [`${holder}, ${text}`, holder, text]);
}

/** Asks for a certificate and its PIN, and signs the document. */
export function signDoc({ id, n, cp }: Doc): void {
  openModal({
    title: 'Подписание ЭЦП',
    sub: `${n}, ${cp}`,
    size: 'sm',
    data: id,
    body: html`<form id="sign" class="stack">
      <div class="field"><span class="fl">Сертификат</span>${optsHTML('cert', certificates())}</div>
      ${field('ПИН-код ключа', inp('pin', '••••••', '', 'password', html`autocomplete="off"`), 'Демо-ключ: его ПИН-код задаёт первая подпись')}
      <label class="row"><input type="checkbox" id="send" checked>Отправить контрагенту после подписания</label>
    </form>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}<button class="btn pri" form="sign" data-a="signDocOk">${ic('signature')}Подписать</button>`,
  });
}

A.signDoc = ({ dataset }) => {
  const doc = xGet('doc', dataset.id);
  if (doc && guard('doc', 'edit', doc)) signDoc(doc);
};

/**
 * The certificate chosen in a signing dialog, once the PIN that is entered there opens its key. Otherwise nothing comes
 * back, and the dialog says what is wrong.
 */
export async function openedKey(button: HTMLElement): Promise<string | undefined> {
  const dialog = button.closest<Dialog>('.modal')!;
  const { pin } = formVals(dialog);
  const cert = $<HTMLInputElement>('[name=cert]:checked', dialog)!.value;
  if (!validate(dialog, [['pin', 'Введите ПИН-код ключа электронной подписи']])) return;
  const fits = await pinFits(cert, pin);
  // The dialog may be closed by now, or a second click has come first.
  if (!button.isConnected) return;
  if (fits) return cert;
  $<HTMLInputElement>('#pin', dialog)!.value = '';
  validate(dialog, [['pin', 'Неверный ПИН-код']]);
  toast('ПИН-код забыт? Его задаст первая подпись новым ключом', 'info', { label: 'Выпустить ключ', fn: () => renew(cert) });
}

function renew(cert: string): void {
  renewKey(cert);
  xAudit('Выпустил новый ключ подписи', cert, 'warn');
  toast('Новый ключ выпущен');
}

A.signDocOk = async (button) => {
  const dialog = button.closest<Dialog>('.modal')!;
  const cert = await openedKey(button);
  if (!cert) return;
  const { send } = formVals(dialog);
  const registry = cert.includes('МЧД') ? 'УКЭП и МЧД в реестре ФНС' : 'УКЭП в УЦ ФНС';
  tell(dialog, html`<i class="spin"></i><b>Подписываю документ…</b><p>Проверка сертификата ${registry}</p>`);
  setTimeout(() => {
    const doc = xGet('doc', dialog.data);
    if (!doc) return;
    xUpdate('doc', doc.id, { st: 'signed' });
    xLog('doc', doc.id, `Подписано УКЭП: ${cert}`);
    const sent = send && html`<p>${doc.n} отправлен контрагенту ${doc.cp}</p>`;
    const done = btn('Готово', { cls: 'pri', a: 'closeModal' });
    tell(dialog, html`${tile('check', 'ok', 48)}<b>Документ подписан</b>${sent}`, done);
  }, CHECK);
};

/** Says in place of the form how it goes. */
function tell(dialog: Dialog, news: Markup, buttons = EMPTY): void {
  place($('.body', dialog)!, html`<div class="empty" role="status">${news}</div>`);
  place($('footer', dialog)!, buttons);
  keepFocus(dialog);
}
