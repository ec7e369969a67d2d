/*
 * Draws the box where a comment is written and handles typing, attaching, mentioning, replying and
 * sending. The type and id on the wrapper tie the buttons to their record. Sending stores the
 * comment, tells of it and redraws; if colleagues are mentioned, the first of them answers a
 * little later.
 */
import { ME } from '#data';
import { $, A, btn, type ComposerOptions, composer, data, html, type Markup, putText, takeMessage, toast } from '#kit';
import { mkey } from '../../engine/meta.ts';
import { xColleagues } from '../../engine/rows.ts';
import { onRecord, recordOf } from '../../list/row/record-of.ts';
import { complete, mentioning } from '../../pickers/completion.ts';
import { xdRender } from '../shown.ts';
import { answer } from './answer.ts';
import { cmPush } from './comments.ts';
import { mentioned } from './mentions.ts';
import { tellComment } from './tell-comment.ts';

const fieldId = (type: string, id: string): string => `xdText-${mkey(type, id)}`;

/** Where the next comment about a record is written; the options change what stands there. */
export const commentBox = (t: string, id: string, options?: Partial<ComposerOptions>): Markup =>
  html`<div${data({ t, id })}>${composer(fieldId(t, id), mkey(t, id), {
    send: 'xdSend',
    label: 'Комментарий',
    placeholder: 'Комментарий. @ — упомянуть коллегу, Ctrl Enter — отправить',
    typed: 'xdType',
    long: true,
    tools: html`${btn('Прикрепить файл', { icon: 'clip', cls: 'ghost sm', a: 'xdAttach' })}<input type="file" multiple hidden data-ch="xdUpload">
      ${btn('Упомянуть', { icon: 'user', cls: 'ghost sm', a: 'xdAt' })}`,
    ...options,
  })}</div>`;

/** The field for the next comment about the record that an element stands in: the nearest, should it be shown twice. */
function fieldNear(el: HTMLElement): HTMLTextAreaElement {
  const { type, id } = recordOf(el);
  // Escaped, since a record's key may hold characters that mean something in a selector.
  const field = `#${CSS.escape(fieldId(type, id))}`;
  return $(field, el.closest(`:has(${field})`)!)!;
}

const MENTION = mentioning(() => xColleagues().filter((p) => p !== ME));

A.xdType = (field) => complete(field as HTMLTextAreaElement, MENTION);

// The file input must stay right behind the button in the box's tools.
A.xdAttach = (button) => (button.nextElementSibling as HTMLInputElement).click();

A.xdAt = (el) => {
  const field = fieldNear(el);
  const at = field.selectionStart;
  // A space goes before the @ if something other than whitespace stands there: after `см.` comes `
  // @`, after a space or in an empty field just `@`.
  putText(field, /\S$/.test(field.value.slice(0, at)) ? ' @' : '@', at, at);
};

A.xdReply = (el) => {
  const field = fieldNear(el);
  // Put in front, so a draft already begun stays.
  putText(field, `@${el.dataset.who} `, 0, 0);
  field.selectionStart = field.value.length;
};

onRecord('xdSend', (t, id, button) => {
  const { text } = takeMessage(button);
  if (!text) return toast('Напишите комментарий', 'warn');
  cmPush(t, id, text);
  tellComment(t, id, text);
  xdRender();
  const names = mentioned(text);
  if (!names.length) return toast('Комментарий добавлен');
  toast(`Комментарий отправлен. ${names.join(', ')} ${names.length > 1 ? 'получат' : 'получит'} уведомление`);
  // Only the first one mentioned answers, after 2.6 seconds; if the record is gone by then,
  // `answer` does nothing.
  setTimeout(answer, 2600, t, id, names[0], ME.id);
});
