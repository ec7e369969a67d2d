/*
 * Lets the user write an e-mail in a modal whose data is the addressee, so the handlers for the
 * draft and for sending find them from the pressed button. mxMailSend insists on some text, then
 * leaves a note through noteTouch, closes the modal and confirms.
 */
import { ME } from '#data';
import { $, A, btn, closeModal, firstName, html, inp, type Modal, openModal, putText, toast, txa } from '#kit';
import { guardFields, undoToast } from '#records';
import { noteTouch, type Whom } from './whom.ts';

/** Lets people write an e-mail. */
export function writeLetter(whom: Whom): void {
  const { name, em } = whom;
  if (!em) return void toast('Почта не указана', 'warn');
  guardFields(
    openModal({
      title: 'Письмо',
      sub: `${name}, ${em}`,
      body: html`<div class="stack">
        ${inp('mailSubject', 'Тема', '', 'text', html`aria-label="Тема"`)}
        ${txa('mailText', 'Текст письма', '', 5, html`aria-label="Текст письма"`)}
        ${whom.client && btn('Черновик от Mirel', { icon: 'mirel', a: 'mxMailAi' })}
      </div>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Отправить', { cls: 'pri', icon: 'send', a: 'mxMailSend' })}`,
      data: whom,
    }),
  );
}

const subject = () => $<HTMLInputElement>('#mailSubject')!;
const text = () => $<HTMLTextAreaElement>('#mailText')!;

const receiver = (el: Element) => el.closest<Modal>('.modal')!.data as Whom;

/**
 * A company has no first, so its greeting goes without a name.
 */
const draft = ({ first }: Whom): string => `Добрый день${first ? `, ${firstName(first)}` : ''}!

Спасибо за встречу. Как договорились, направляю коммерческое предложение и график поставки. Готовы обсудить детали в удобное для вас время на этой неделе.

С уважением,
${ME.name}`;

A.mxMailAi = (button) => {
  const field = text();
  const before = field.value;
  // Only an empty subject is filled; one already typed stays. Undoing brings back the text alone,
  // and is offered only if that held more than spaces.
  subject().value ||= 'Следующие шаги по нашему проекту';
  putText(field, draft(receiver(button)));
  if (before.trim()) undoToast('Ваш текст заменён черновиком', () => putText(field, before), 'info');
};

A.mxMailSend = (button) => {
  if (!text().value.trim()) {
    text().focus();
    toast('Напишите текст письма', 'warn');
    return;
  }
  const whom = receiver(button);
  noteTouch(whom, `Письмо: ${subject().value.trim() || 'без темы'}`);
  closeModal(true);
  toast(`Письмо отправлено на ${whom.em}`);
};
