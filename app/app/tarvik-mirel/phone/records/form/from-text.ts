/*
 * Fills in a form from pasted text, by way of a dialog above it. The dialog keeps the form as its
 * data, because its own buttons lie outside that form and could not find it from where they stand.
 */
import { $, A, btn, closeModal, html, type Modal, openModal, putText, txa } from '#kit';
import { formOf } from '#records';
import { aiSample, fillFrom } from '#records/form/autofill.ts';
import type { RecordForm } from '#records/form/record-form.ts';

const HINT = 'Вставьте письмо, сообщение из мессенджера, реквизиты или текст визитки';

/** Asks for a text, from which Mirel fills in the form. */
A.mxAi = (el) => {
  const text = txa('mx-ai', HINT, '', 6, html`aria-label="Текст для распознавания"`);
  openModal({
    title: 'Заполнить с помощью Mirel',
    sub: 'Mirel найдёт компанию, контакты, суммы, даты, ИНН и банковские реквизиты',
    body: text,
    foot: html`${btn('Вставить пример', { a: 'mxAiSample' })}${btn('Распознать', { cls: 'pri', icon: 'spark', a: 'mxAiRun' })}`,
    data: formOf(el),
  });
};

/**
 * Finds from a pressed button its dialog, the form kept there and the text typed so far.
 */
function at(el: HTMLElement) {
  const sheet = el.closest<Modal>('.modal')!;
  return { sheet, form: sheet.data as RecordForm, text: $<HTMLTextAreaElement>('textarea', sheet)! };
}

A.mxAiSample = (el) => {
  const { form, text } = at(el);
  putText(text, aiSample(form.t));
};

A.mxAiRun = (el: HTMLButtonElement) => {
  const { sheet, form, text } = at(el);
  // Closing is handed over as a callback, so `fillFrom` settles when the dialog goes.
  fillFrom(form, text, el, () => closeModal(true, sheet));
};
