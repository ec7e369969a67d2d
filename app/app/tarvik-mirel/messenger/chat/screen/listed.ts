import type { Chat } from '#data';
import { last, S } from '#kit';
import { marksIn } from '../marks.ts';
import { cxMine, cxUnread } from '../mine.ts';
import type { ChatFilter } from '../state.ts';
import { cxSub, cxTitle } from '../words.ts';
import { finder, says } from './hits.ts';

/** Which chats each filter leaves. */
const PASSES: Record<ChatFilter, (chat: Chat) => boolean> = {
  all: () => true,
  unread: (chat) => cxUnread(chat) > 0,
  team: ({ kind }) => kind === 'group' || kind === 'dm' || kind === 'doc',
  client: ({ side }) => side === 'client',
  supplier: ({ side }) => side === 'supplier',
  channel: ({ kind }) => kind === 'channel',
};

/** Whether the user has the chat at the top of their list. */
export const isPinned = (chat: Chat): boolean => marksIn(chat).pin ?? !!chat.pin;

/** Whether a chat is found by its name. */
export const isCalled = (chat: Chat, text: RegExp): boolean => text.test(`${cxTitle(chat)} ${cxSub(chat)}`);

/** Whether a chat has to do with what the list is searched for: by its name, or by anything that was said there. */
const holds = (chat: Chat, text: RegExp): boolean =>
  isCalled(chat, text) || chat.msgs.some((message) => says(message, text));

/** The chats that the list shows: pinned ones first, and the latest before the others. */
export function listed(): Chat[] {
  const text = finder(S.cx.q);
  const latest = ({ msgs }: Chat) => last(msgs)?.at ?? 0;
  return cxMine()
    .filter((chat) => PASSES[S.cx.f](chat) && (!text || holds(chat, text)))
    .sort((a, b) => Number(isPinned(b)) - Number(isPinned(a)) || latest(b) - latest(a));
}
