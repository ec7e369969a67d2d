import { type Chat, FIRST_MESSAGES, ME, PEOPLE } from '#data';
import { last } from '#kit';
import { keptItems, whenLoaded, xRedraw } from '#records';
import { numberOf } from './chats.ts';

/** What somebody has made of a chat for themselves. */
export interface Marks {
  /** The id of the last message that they have read. */
  read?: string;
  pin?: boolean;
  mute?: boolean;
  /** Foreign messages are translated for them. */
  autoTr?: boolean;
}

const kept = keptItems<Marks>('chatMarks');

let marks = new Map<string, Marks>();
whenLoaded(() => {
  marks = new Map(kept.all().map(([id, own]) => [id, own ?? {}]));
});

const markKey = ({ id }: Chat, who: string): string => `${id} ${who}`;

/** What the user, or somebody else by that id, has made of a chat. */
export const marksIn = (chat: Chat, who = ME.id): Marks => marks.get(markKey(chat, who)) ?? {};

export function changeMarks(chat: Chat, change: Marks, who = ME.id): void {
  marks.set(markKey(chat, who), { ...marksIn(chat, who), ...change });
  kept.change(markKey(chat, who), change);
  xRedraw();
}

/** Notes that somebody has seen a chat to its end. */
export function cxMarkRead(chat: Chat, who = ME.id): void {
  const read = last(chat.msgs)?.id;
  if (read && numberOf(read) > readUntil(chat, who)) changeMarks(chat, { read }, who);
}

/** The number of the last message that somebody has read. */
export function readUntil(chat: Chat, who = ME.id): number {
  const { read } = marksIn(chat, who);
  if (read) return numberOf(read);
  const first = FIRST_MESSAGES.filter((message) => message.chat === chat.id);
  // Others have fallen behind less than the founder.
  const unread = Math.min(chat.unread ?? 0, who === PEOPLE[0].id ? Number.POSITIVE_INFINITY : 1);
  return numberOf(first.at(-1 - unread)?.id ?? 'm0');
}
