import { A, btn, closeModal, html, isTouched, type Modal, openModal, topModal } from '#kit';
import { type Form, xRead } from '../editing/state.ts';
import { xEq } from '../engine/plain.ts';
import { saveDraft } from './drafts.ts';
import type { RecordForm } from './record-form.ts';
import { formWords } from './words.ts';

/** Asks whether to go on without saving what is entered. `leave` does so. */
function askToLeave(leave: () => void, mode?: Form['mode']): void {
  const { title, text, stay, go } = formWords().leave(mode);
  openModal({
    title,
    size: 'sm',
    noFocus: true,
    body: html`<p>${text}</p>`,
    foot: html`${btn(stay, { a: 'closeModal' })}${btn(go, { cls: 'dangerfill', a: 'xGuardLeave' })}`,
    onSubmit: leave,
  });
}

A.xGuardLeave = () => {
  const leave = topModal()!.onSubmit!;
  closeModal(true);
  leave();
};

/** Whether something is entered that would be lost with the form. */
export function isUnsaved(form: Form): boolean {
  const values = xRead(form);
  return Object.keys(form.entered).some((k) => k in values && !xEq(values[k], form.first[k]));
}

/** Closes the form of a record, wherever it stands, but asks before that loses something. A new record leaves its draft. */
export function leaveForm(form: RecordForm): void {
  if (!isUnsaved(form)) return void form.close();
  if (form.mode === 'create') saveDraft(form);
  askToLeave(() => form.close(), form.mode);
}

/**
 * Lets a dialog with fields ask before it closes with unsaved changes, which `drop` then forgets where they are kept. Once they
 * are saved, close it with `closeModal(true)`.
 */
export function guardFields(modal: Modal, dirty = () => isTouched(modal), drop?: () => void): void {
  const leave = () => {
    drop?.();
    closeModal(true, modal);
  };
  modal.guard = { dirty, ask: () => askToLeave(leave) };
}
