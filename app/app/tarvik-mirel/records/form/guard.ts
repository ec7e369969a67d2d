import { A, btn, closeModal, html, type Modal, openModal } from '#kit';
import { type Form, xRead } from '../editing/state.ts';
import { xEq } from '../engine/plain.ts';

/** Lets a form with unsaved changes ask before it closes. A new record leaves its draft by `keep`. */
export function guardForm(form: Form & { root: Modal }, keep?: () => void): void {
  form.root.guard = {
    dirty() {
      const values = xRead(form);
      return Object.keys(form.entered).some((k) => k in values && !xEq(values[k], form.first[k]));
    },
    ask() {
      keep?.();
      openModal({
        title: 'Закрыть без сохранения?',
        size: 'sm',
        noFocus: true,
        body: html`<p>Изменения в форме не сохранятся.${
          keep && ' Черновик останется: его можно восстановить, когда снова откроете создание.'
        }</p>`,
        foot: html`${btn('Продолжить редактирование', { a: 'closeModal' })}${btn('Закрыть форму', { cls: 'dangerfill', a: 'xGuardLeave' })}`,
      });
    },
  };
}

A.xGuardLeave = () => {
  closeModal(true);
  closeModal(true);
};
