import { $, A, btn, html, type Markup, run, toast } from '#kit';
import { onKey } from '#shell';
import { mkey } from '../../engine/meta.ts';
import { type Shown, shown, xdRender } from '../shown.ts';
import { answer } from './answer.ts';
import { cmPush } from './comments.ts';
import { offerColleagues, typeInto } from './mention-picker.ts';
import { mentioned } from './mentions.ts';

/** Comments that are begun and not yet sent, by record. They wait while the person looks at other tabs and records. */
const unsent = new Map<string, string>();

/** Where comments are written. */
export const composer = ({ t, id }: Shown): Markup => html`<div class="composer">
  <textarea id="xdText" rows="2" aria-label="Комментарий" data-in="xdType" placeholder="Комментарий. @ — упомянуть коллегу, Ctrl Enter — отправить">
${unsent.get(mkey(t, id))}</textarea>
  <div>
    ${btn('Прикрепить файл', { icon: 'clip', cls: 'ghost sm', a: 'xdAttach' })}<input type="file" multiple hidden data-ch="xdUpload">
    ${btn('Упомянуть', { icon: 'user', cls: 'ghost sm', a: 'xdAt' })}
    <span class="grow"></span>${btn('Отправить', { cls: 'pri sm', a: 'xdSend' })}
  </div>
</div>`;

const box = (): HTMLTextAreaElement => $<HTMLTextAreaElement>('#xdText', shown()?.drawer)!;

A.xdType = (el) => {
  const field = el as HTMLTextAreaElement;
  const { t, id } = shown()!;
  if (field.id === 'xdText') unsent.set(mkey(t, id), field.value);
  offerColleagues(field);
};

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

A.xdSend = () => {
  const { t, id } = shown()!;
  const field = box();
  const text = field.value.trim();
  if (!text) {
    field.focus();
    return toast('Напишите комментарий', 'warn');
  }
  cmPush(t, id, text);
  unsent.delete(mkey(t, id));
  field.value = '';
  xdRender();
  const names = mentioned(text);
  if (!names.length) return toast('Комментарий добавлен');
  toast(`Комментарий отправлен. ${names.join(', ')} ${names.length > 1 ? 'получат' : 'получит'} уведомление`);
  setTimeout(answer, 2600, t, id, names[0]);
};

onKey('Ctrl+Enter', () => shown() && document.activeElement === box() && run('xdSend'), true);
