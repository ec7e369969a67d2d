/*
 * Carries out what a user can do with an e-document: sign, reject, ask for clarification, send
 * again or propose to annul. Each of these goes through bring, which moves the document only from
 * the status that the action expects, and the success toast depends on its result. Signing takes
 * two actions, edoSign to open the dialog and edoSignOk to confirm it, with just the id passed
 * between them. saleResent carries a corrected document over to its sale.
 */
import { type EDocument, ME, ruOrg } from '#data';
import { A, btn, closeModal, confirmBox, html, inFull, mobileOn, note, openModal, optsHTML, toast } from '#kit';
import { byItself, enter, guard, xAsk, xAudit, xGet, xSetStatus } from '#records';
import { corrected } from '../../sales/transfer-document.ts';

const about = ({ kind, cp }: EDocument): string => `${kind}, ${cp}`;

/** Brings a document to a status, and tells whether it has come there. */
function bring({ id }: EDocument, from: EDocument['st'], to: EDocument['st'], extra?: Partial<EDocument>): boolean {
  // The status is read afresh, as `r` may be older than the stored document. A document that has
  // moved on meanwhile, say by a second click, is left alone.
  if (xGet('edoc', id)?.st !== from) return false;
  xSetStatus('edoc', id, to, { extra });
  // Read again, because setting a status needn't succeed; callers must not report success on the
  // call alone.
  return xGet('edoc', id)?.st === to;
}

/** Certificates are renewed at the end of a year. */
const certificateEnds = (): string => `31.12.${Math.max(new Date().getFullYear(), 2027)}`;

/** Asks the user to sign a document. */
export function sign(r: EDocument): void {
  openModal({
    title: 'Подписание документа',
    sub: about(r),
    size: 'sm',
    body: html`<div class="stack">
      ${optsHTML('cert', [
        [
          'own',
          `УКЭП: ${ME.name} + МЧД`,
          `Машиночитаемая доверенность от ${ruOrg().n} в реестре ФНС, действует до ${certificateEnds()}`,
          'key',
        ],
      ])}
      ${note('info', `Подпись через КриптоПро CSP на этом ${mobileOn() ? 'телефоне' : 'компьютере'}, документ уйдёт через оператора ${r.op || 'ЭДО'}.${r.sum ? ` Сумма ${inFull(r.sum)}.` : ''}`)}
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Подписать', { cls: 'pri', icon: 'signature', a: 'edoSignOk', data: { id: r.id } })}`,
  });
}

A.edoSign = ({ dataset: { id } }) => {
  const r = xGet('edoc', id);
  // The right is checked for this very document, before the dialog opens.
  if (r && guard('edoc', 'edit', r)) sign(r);
};

A.edoSignOk = ({ dataset: { id } }) => {
  closeModal(true);
  // Fetched again by id, since the document may have changed or gone while the dialog was open.
  const r = xGet('edoc', id);
  if (!r || !bring(r, 'need', 'signed')) return;
  // The audit comes after bring, so an attempt that changed nothing leaves no trace of a
  // signature.
  byItself(() => xAudit('Подписал документ ЭДО', about(r)));
  toast(`Документ подписан и отправлен ${r.cp}`);
};

export function reject(r: EDocument): void {
  xAsk({
    title: 'Отклонить документ',
    sub: about(r),
    fields: [{ k: 'why', l: 'Причина для контрагента', req: true, def: 'Сумма не совпадает с заказом' }],
    ok: 'Отклонить',
    danger: true,
    // The reason is stored together with the new status, so a document isn't rejected without it.
    onOk({ why }) {
      if (bring(r, 'need', 'rej', { why })) toast('Документ отклонён, контрагент получит причину', 'info');
    },
  });
}

export function askAgain(r: EDocument): void {
  if (bring(r, 'need', 'clar')) toast(`Запрос на уточнение отправлен ${r.cp}`);
}

/**
 * The empty reason wipes that of the rejection, which no longer holds for the corrected document.
 */
export function resend(r: EDocument): void {
  if (bring(r, 'rej', 'sent', { why: '' })) toast('Исправленный документ отправлен, прежний отозван');
}

/** With the corrected transfer document, the sale has it again, too. Returns what takes that back. */
export function saleResent({ ref }: EDocument, to: string, from: string): (() => void) | undefined {
  // Just the step from rejected to sent concerns the sale; for any other, there is nothing to look
  // up.
  const sale = from === 'rej' && to === 'sent' ? xGet('sale', ref) : undefined;
  // The sale must still be rejected itself. If it was already sent again from its own side, a
  // second correction would void the new number and issue another.
  if (sale?.edo !== 'rej') return;
  const entered = enter('sale', ref, corrected(sale), { quiet: true, norefresh: true });
  // Where enter gave nothing back, there is nothing to undo, and the call does nothing.
  return () => void entered?.takeBack('edo');
}

export function annul(r: EDocument): void {
  confirmBox({
    title: 'Предложить аннулирование?',
    text: 'Документ аннулируется, только когда контрагент подтвердит. До этого он остаётся действующим.',
    ok: 'Предложить',
    // This only records the proposal: the document goes from signed to `annul`, and one in any
    // other status stays as it is.
    onOk() {
      if (bring(r, 'signed', 'annul')) toast('Предложение об аннулировании отправлено', 'info');
    },
  });
}
