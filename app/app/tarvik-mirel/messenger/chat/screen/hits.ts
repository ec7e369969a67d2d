import type { Chat, ChatMessage } from '#data';
import { S } from '#kit';

/** Finds a text in others, in upper or lower case. In thousands of them, that is much quicker than to change the case of each. */
export const finder = (text: string): RegExp | undefined =>
  text.trim() ? new RegExp(text.trim().replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'i') : undefined;

/** What the open chat is searched for. */
export const wanted = (): RegExp | undefined => finder(S.cx.find ?? '');

/** The messages of a chat that have to do with what it is searched for; nothing while nobody searches. */
export function hits({ msgs }: Chat): ChatMessage[] | undefined {
  const text = wanted();
  return text && msgs.filter(({ t, sys }) => !sys && text.test(t));
}
