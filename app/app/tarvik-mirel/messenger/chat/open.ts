import { type Chat, ME } from '#data';
import { S } from '#kit';
import { go, refresh } from '#shell';
import { addChat, CHATS } from './chats.ts';

/** Opens a chat, from wherever the user is. */
export function openChat({ id }: Chat): void {
  Object.assign(S.cx, { cur: id, reply: null, edit: null, find: null });
  if (S.route === 'chat') refresh();
  else go('chat');
}

/** The chat of the user with somebody alone, which begins if there is none yet. */
export const chatWith = (who: string): Chat =>
  CHATS.find(({ kind, members }) => kind === 'dm' && members?.includes(ME.id) && members.includes(who)) ??
  addChat({ kind: 'dm', members: [ME.id, who] });
