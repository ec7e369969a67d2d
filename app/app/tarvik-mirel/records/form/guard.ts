import { A, btn, closeModal, html, openModal } from '#kit';
import { xRead } from '../editing/state.ts';
import { xEq } from '../engine/plain.ts';
import { saveDraft } from './drafts.ts';
import type { RecordForm } from './record-form.ts';

/** Lets a form with unsaved changes ask before it closes. */
export function guardForm(form: RecordForm): void {
  form.root.guard = {
    dirty() {
      const values = xRead(form);
      return Object.keys(form.entered).some((k) => k in values && !xEq(values[k], form.first[k]));
    },
    ask() {
      const creating = form.mode === 'create';
      if (creating) saveDraft(form);
      openModal({
        title: 'Закрыть без сохранения?',
        size: 'sm',
        noFocus: true,
        body: html`<p>Изменения в форме не сохранятся.${
          creating && ' Черновик останется: его можно восстановить, когда снова откроете создание.'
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
