import { A, btn, closeModal, html, isTouched, type Modal, openModal, type Piece, topModal } from '#kit';
import { type Form, xRead } from '../editing/state.ts';
import { xEq } from '../engine/plain.ts';
import { saveDraft } from './drafts.ts';
import type { RecordForm } from './record-form.ts';

/** Asks whether to go on without saving what is entered. `leave` does so. */
function askToLeave(leave: () => void, more?: Piece): void {
  openModal({
    title: 'Закрыть без сохранения?',
    size: 'sm',
    noFocus: true,
    body: html`<p>Изменения в форме не сохранятся.${more}</p>`,
    foot: html`${btn('Продолжить редактирование', { a: 'closeModal' })}${btn('Закрыть форму', { cls: 'dangerfill', a: 'xGuardLeave' })}`,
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
  const isNew = form.mode === 'create';
  if (!isUnsaved(form)) return void form.close();
  if (isNew) saveDraft(form);
  askToLeave(
    () => form.close(),
    isNew && ' Черновик останется: его можно восстановить, когда снова откроете создание.',
  );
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
