import { type Chat, type ChatMessage, ME } from '#data';
import {
  A,
  type ComposerOptions,
  composer,
  html,
  ibtn,
  interrupt,
  mobileOn,
  note,
  type Piece,
  POP,
  quote,
  S,
  takeMessage,
} from '#kit';
import { guardChange, mayChange, modDenial } from '#records';
import { refresh } from '#shell';
import { changeMessage, messageById } from '../chats.ts';
import { cxCur, mayWrite } from '../mine.ts';
import { box } from '../open.ts';
import { cxPerson } from '../people.ts';
import { cxPrev, cxTitle } from '../words.ts';
import { commandIn, runCommand } from './commands.ts';
import '../attachments/attach-menu.ts';
import './completion.ts';
import './message-menu.ts';
import { onMessage } from './on-message.ts';
import { cxPush } from './push.ts';
import { recordButton } from './record.ts';

/** The message of the chat that is being answered or edited. When it is deleted, that ends. */
function concerned({ id }: Chat): ChatMessage | undefined {
  const { cx } = S;
  const message = messageById(id, cx.edit ?? cx.reply);
  if (message) return message;
  // What is typed from now on would go into another text.
  if (cx.edit && document.activeElement === box())
    queueMicrotask(() => interrupt('Сообщение, которое вы меняли, удалено'));
  cx.edit = cx.reply = null;
}

/** What a composer says while it is empty, and what it offers besides to write. */
type Offer = Pick<ComposerOptions, 'placeholder' | 'tools'>;

const offer = (chat: Chat): Offer => ({
  placeholder:
    chat.kind === 'ext' ? `Сообщение увидят участники из ${cxTitle(chat)}` : 'Сообщение · @ — упомянуть, / — команды',
  tools: html`${ibtn('clip', 'cxAttach', 'Прикрепить')}${ibtn('spark', 'cxSuggest', 'Mirel: предложить ответ')}${recordButton(chat)}`,
});

/** Where the user writes in a chat; in a channel of others, why that isn't so. */
export function chatComposer(chat: Chat, own: Offer = offer(chat)): Piece {
  if (!mayChange('chat')) return note('lock', modDenial('chat'));
  if (!mayWrite(chat))
    return note('megaphone', `Писать в канал могут только администраторы${mobileOn() ? '' : ' канала'}`);
  const message = concerned(chat);
  const above =
    message &&
    html`${quote(S.cx.edit ? 'Редактирование' : `Ответ ${cxPerson(message.a).name}`, cxPrev(message))}${ibtn('x', 'cxCancel', 'Отменить', { cls: 'ghost xs', s: 14 })}`;
  if (message && S.cx.edit)
    return composer('cxText', `${chat.id}:${message.id}`, {
      send: 'cxSend',
      save: 'Сохранить',
      text: message.t,
      typed: 'cxType',
      above,
    });
  return composer('cxText', chat.id, { send: 'cxSend', typed: 'cxType', above, ...own });
}

/** Begins or ends answering and editing: one message at most is concerned. The user goes on at the end of the text. */
function turnTo(change: { reply?: string; edit?: string }): void {
  Object.assign(S.cx, { reply: null, edit: null, ...change });
  refresh();
  const field = box();
  field?.focus();
  field?.setSelectionRange(field.value.length, field.value.length);
}

onMessage('cxReply', ({ id }, chat) => mayWrite(chat) && turnTo({ reply: id }));

onMessage('cxEdit', ({ id, a, t }) => a === ME.id && t && guardChange('chat') && turnTo({ edit: id }));

A.cxCancel = () => turnTo({});

/** Escape ends answering and editing before it leads back to the list. */
addEventListener(
  'keydown',
  (event) => {
    if (event.key !== 'Escape' || event.target !== box() || POP || !(S.cx.edit || S.cx.reply)) return;
    event.stopPropagation();
    turnTo({});
  },
  true,
);

A.cxSend = (button) => {
  const chat = cxCur();
  const field = box();
  const typed = field?.value.trim();
  if (!chat || !typed) return field?.focus();
  const edited = messageById(chat.id, S.cx.edit);
  const command = !edited && commandIn(typed);
  if (command) return runCommand(...command);
  const { text } = takeMessage(button);
  if (!edited) return cxPush(chat, text);
  if (text !== edited.t) changeMessage(edited, { t: text, edited: true });
  turnTo({});
};
