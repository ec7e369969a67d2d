import type { Chat, ChatMessage } from '#data';
import { S } from '#kit';
import { attachmentWords } from '../words.ts';

/**
 * Finds a text in others, in upper or lower case, with "ё" or "е". In thousands of them, that is much quicker than to
 * change their case.
 */
export function finder(text: string): RegExp | undefined {
  const plain = text.trim().replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  return plain ? new RegExp(plain.replace(/[её]/gi, '[её]'), 'i') : undefined;
}

/** Whether a text is said in a message, in its translation, or by the name of what came with it. */
export const says = ({ t, tr, att, sys }: ChatMessage, text: RegExp): boolean =>
  !sys && (text.test(t) || (!!tr && text.test(tr)) || (!!att && text.test(attachmentWords(att).name)));

/** What the open chat is searched for. */
export const wanted = (): RegExp | undefined => finder(S.cx.find ?? '');

/** The id of the found message at which the user is. */
let current: string | undefined;

/** The messages of a chat that have to do with what it is searched for, and at which of them the user is, from one on. */
export function hits({ msgs }: Chat): { found: ChatMessage[]; at: number } | undefined {
  const text = wanted();
  if (!text) return;
  const found = msgs.filter((message) => says(message, text));
  return { found, at: found.findIndex(({ id }) => id === current) + 1 };
}

/** Goes on to the found message that lies so many further on. Without a step, it begins anew at the first. */
export function nextHit(chat: Chat, step?: number): ChatMessage | undefined {
  const { found = [], at = 0 } = hits(chat) ?? {};
  const next = step ? found.at((at - 1 + step) % found.length) : found[0];
  current = next?.id;
  return next;
}
