import { ME } from '#data';
import { $, A, btn, closeModal, firstName, html, inp, type Modal, openModal, putText, toast, txa } from '#kit';
import { guardFields, undoToast } from '#records';
import { noteTouch, type Whom } from './whom.ts';

interface Letter {
  type: string;
  id: string;
  whom: Whom;
}

/** Lets people write an e-mail to whom a record is about. */
export function writeLetter(type: string, id: string, whom: Whom): void {
  const { name, em } = whom;
  if (!em) return void toast('Почта не указана', 'warn');
  const letter: Letter = { type, id, whom };
  guardFields(
    openModal({
      title: 'Письмо',
      sub: `${name}, ${em}`,
      body: html`<div class="stack">
        ${inp('mailSubject', 'Тема', '', 'text', html`aria-label="Тема"`)}
        ${txa('mailText', 'Текст письма', '', 5, html`aria-label="Текст письма"`)}
        ${btn('Черновик от Mirel', { icon: 'mirel', a: 'mxMailAi' })}
      </div>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Отправить', { cls: 'pri', icon: 'send', a: 'mxMailSend' })}`,
      data: letter,
    }),
  );
}

const subject = () => $<HTMLInputElement>('#mailSubject')!;
const text = () => $<HTMLTextAreaElement>('#mailText')!;

const letterOf = (el: Element) => el.closest<Modal>('.modal')!.data as Letter;

const draft = ({ first }: Whom): string => `Добрый день${first ? `, ${firstName(first)}` : ''}!

Спасибо за встречу. Как договорились, направляю коммерческое предложение и график поставки. Готовы обсудить детали в удобное для вас время на этой неделе.

С уважением,
${ME.name}`;

A.mxMailAi = (button) => {
  const field = text();
  const before = field.value;
  subject().value ||= 'Следующие шаги по нашему проекту';
  putText(field, draft(letterOf(button).whom));
  if (before.trim()) undoToast('Ваш текст заменён черновиком', () => putText(field, before), 'info');
};

A.mxMailSend = (button) => {
  if (!text().value.trim()) {
    text().focus();
    toast('Напишите текст письма', 'warn');
    return;
  }
  const { type, id, whom } = letterOf(button);
  noteTouch(type, id, `Письмо: ${subject().value.trim() || 'без темы'}`, whom.contact);
  closeModal(true);
  toast(`Письмо отправлено на ${whom.em}`);
};
