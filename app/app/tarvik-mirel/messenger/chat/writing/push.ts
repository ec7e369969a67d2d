import { type Attachment, type Chat, ME } from '#data';
import { mobileOn, S } from '#kit';
import { addMessage, messageById } from '../chats.ts';
import { cxMarkRead } from '../marks.ts';
import { cxCur, mayWrite } from '../mine.ts';
import { box } from '../open.ts';
import { cxAuto } from '../replies/auto.ts';

/** Says something in a chat in the name of the user, which the other side then answers. */
export function cxPush(chat: Chat, t: string, att?: Attachment): void {
  const message = addMessage(chat, { a: ME.id, t, att, re: messageById(chat.id, S.cx.reply)?.id });
  S.cx.reply = null;
  cxMarkRead(chat);
  cxAuto(message);
}

/** Sends something else than a text to the open chat, where the user goes on writing. */
export function attach(att: Attachment): void {
  const chat = cxCur();
  if (!chat || !mayWrite(chat)) return;
  cxPush(chat, '', att);
  // On a phone, that would call the keyboard.
  if (!mobileOn()) box()?.focus();
}
