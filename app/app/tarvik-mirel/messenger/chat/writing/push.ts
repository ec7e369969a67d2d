import type { Attachment, Chat } from '#data';
import { ME } from '#data';
import { S } from '#kit';
import { addMessage, cxMarkRead } from '../chats.ts';
import { cxAuto } from '../replies/auto.ts';

/** Says something in a chat in the name of the user, which the other side then answers. */
export function cxPush(chat: Chat, t: string, att?: Attachment): void {
  const message = addMessage(chat, { a: ME.id, t, att, re: S.cx.reply ?? undefined });
  S.cx.reply = null;
  cxMarkRead(chat);
  cxAuto(message);
}
