import { A, btn, closeModal, html, isTouched, type Modal, openModal } from '#kit';
import { type Form, xRead } from '../editing/state.ts';
import { xEq } from '../engine/plain.ts';

function ask(more?: string): void {
  openModal({
    title: 'Закрыть без сохранения?',
    size: 'sm',
    noFocus: true,
    body: html`<p>Изменения в форме не сохранятся.${more}</p>`,
    foot: html`${btn('Продолжить редактирование', { a: 'closeModal' })}${btn('Закрыть форму', { cls: 'dangerfill', a: 'xGuardLeave' })}`,
  });
}

/** Lets a form with unsaved changes ask before it closes. A new record leaves its draft by `keep`. */
export function guardForm(form: Form & { root: Modal }, keep?: () => void): void {
  form.root.guard = {
    dirty() {
      const values = xRead(form);
      return Object.keys(form.entered).some((k) => k in values && !xEq(values[k], form.first[k]));
    },
    ask() {
      keep?.();
      ask(keep && ' Черновик останется: его можно восстановить, когда снова откроете создание.');
    },
  };
}

/** The same for a dialog with fields of its own: `guardFields(openModal({...}))`. Once they are saved, close it with `closeModal(true)`. */
export function guardFields(modal: Modal): void {
  modal.guard = { dirty: () => isTouched(modal), ask };
}

A.xGuardLeave = () => {
  closeModal(true);
  closeModal(true);
};
