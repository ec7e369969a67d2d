import { ME } from '#data';
import { $, A, btn, html, composer as kitComposer, type Markup, takeMessage, toast } from '#kit';
import { mkey } from '../../engine/meta.ts';
import { type Shown, shown, xdRender } from '../shown.ts';
import { answer } from './answer.ts';
import { cmPush } from './comments.ts';
import { offerColleagues, typeInto } from './mention-picker.ts';
import { mentioned } from './mentions.ts';

/** Where comments are written. */
export const composer = ({ t, id }: Shown): Markup =>
  kitComposer('xdText', mkey(t, id), {
    send: 'xdSend',
    label: 'Комментарий',
    placeholder: 'Комментарий. @ — упомянуть коллегу, Ctrl Enter — отправить',
    typed: 'xdType',
    long: true,
    tools: html`${btn('Прикрепить файл', { icon: 'clip', cls: 'ghost sm', a: 'xdAttach' })}<input type="file" multiple hidden data-ch="xdUpload">
      ${btn('Упомянуть', { icon: 'user', cls: 'ghost sm', a: 'xdAt' })}`,
  });

const box = (): HTMLTextAreaElement => $<HTMLTextAreaElement>('#xdText', shown()?.drawer)!;

A.xdType = (field) => offerColleagues(field as HTMLTextAreaElement);

A.xdAttach = (button) => (button.nextElementSibling as HTMLInputElement).click();

A.xdAt = () => {
  const field = box();
  const at = field.selectionStart;
  typeInto(field, /\S$/.test(field.value.slice(0, at)) ? ' @' : '@', at, at);
};

A.xdReply = (el) => {
  const field = box();
  typeInto(field, `@${el.dataset.who} `, 0, 0);
  field.selectionStart = field.value.length;
};

A.xdSend = (button) => {
  const { t, id } = shown()!;
  const { text } = takeMessage(button);
  if (!text) return toast('Напишите комментарий', 'warn');
  cmPush(t, id, text);
  xdRender();
  const names = mentioned(text);
  if (!names.length) return toast('Комментарий добавлен');
  toast(`Комментарий отправлен. ${names.join(', ')} ${names.length > 1 ? 'получат' : 'получит'} уведомление`);
  setTimeout(answer, 2600, t, id, names[0], ME.id);
};
