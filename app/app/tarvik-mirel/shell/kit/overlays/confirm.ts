import { A } from '../actions/registry.ts';
import { $ } from '../basics/dom.ts';
import { btn } from '../controls/buttons.ts';
import { html, type Piece, plainText } from '../markup/html.ts';
import { closeModal, openModal, topModal } from './modal.ts';

export interface Question {
  title: Piece;
  text: Piece;
  /** The label of the button that agrees. */
  ok?: string;
  danger?: boolean;
  /** Enter alone says nothing: a scanner types it, too. */
  byHand?: boolean;
  onOk: () => void;
}

/** Asks before something is done. `onOk` runs once the question is off the page. */
export function confirmBox(question: Question): void {
  const { title, text, ok = 'Подтвердить', danger, onOk } = question;
  const modal = openModal({
    title,
    body: html`<p>${text}</p>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn(ok, { a: 'confirmOk', cls: danger ? 'dangerfill' : 'pri' })}`,
    size: 'sm',
    noFocus: true,
    onSubmit: onOk,
    data: question,
  });
  modal.ariaDescription = plainText(text);
}

A.confirmOk = () => {
  const agreed = topModal()?.onSubmit;
  closeModal();
  agreed?.();
};

/** Enter agrees until a button has the focus, where the person may agree. One that is still held from before says nothing. */
document.addEventListener('keydown', (event) => {
  const modal = topModal();
  const agree = modal && event.target === modal && $('[data-a=confirmOk]', modal);
  if (!agree || event.key !== 'Enter' || event.ctrlKey || event.metaKey || event.repeat) return;
  if ((modal.data as Question | undefined)?.byHand) return;
  // The same key would also press the button that has asked, which gets the focus back.
  event.preventDefault();
  agree.click();
});
