import { type Chat, type ChatMessage, ME } from '#data';
import { S, sum } from '#kit';
import { mayChange, PER } from '#records';
import { CHATS, chatById, numberOf } from './chats.ts';
import { marksIn, readUntil } from './marks.ts';
import { cxOrg } from './people.ts';

/** Whether the user takes part in a chat. Who signs in to a portal does so in the outside chats of the company. */
export function isMine(chat: Chat): boolean {
  if (chat.members?.includes(ME.id)) return true;
  const { ext, org } = PER() ?? {};
  return ext ? chat.kind === 'ext' && cxOrg(chat) === org : !chat.members;
}

/** The chats of the user. One in which nobody has written is only there while it is open. */
export const cxMine = (): Chat[] =>
  CHATS.filter((chat) => isMine(chat) && (chat.msgs.length > 0 || chat.id === S.cx.cur));

/** The chat that is open: the chosen one, or the first. */
export function cxCur(): Chat | undefined {
  const chosen = chatById(S.cx.cur);
  const chat = chosen && isMine(chosen) ? chosen : cxMine()[0];
  // So that it stays when another one becomes the first.
  S.cx.cur = chat?.id ?? null;
  return chat;
}

/** Whether the user may write in a chat. In a channel only a few may. */
export const mayWrite = ({ post }: Chat): boolean => mayChange('chat') && (post?.includes(ME.id) ?? true);

/** Whether the user reads a message with its translation: as in the whole chat, unless they have turned it over. */
export const isTranslated = (chat: Chat, { id, tr }: ChatMessage): boolean =>
  !!tr && !!marksIn(chat).autoTr !== S.cx.turned.has(id);

/** How many messages of others the user hasn't read in a chat. */
export function cxUnread(chat: Chat): number {
  const { msgs } = chat;
  const read = readUntil(chat);
  let unread = 0;
  for (let i = msgs.length - 1; i >= 0 && numberOf(msgs[i].id) > read; i--) if (msgs[i].a !== ME.id) unread++;
  return unread;
}

export const cxTotal = (): number => sum(cxMine().map(cxUnread));
