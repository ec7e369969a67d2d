import type { Chat, ChatMessage } from '#data';
import { S } from '#kit';

/** Whether a text has that in it, which is in lower case. */
export const holds = (text: string, wanted: string): boolean => text.toLowerCase().includes(wanted);

/** What the open chat is searched for, in lower case. */
export const wantedText = (): string => S.cx.find?.trim().toLowerCase() ?? '';

/** The messages of a chat that have to do with what it is searched for. */
export function hits({ msgs }: Chat): ChatMessage[] {
  const text = wantedText();
  return text ? msgs.filter(({ t, sys }) => !sys && holds(t, text)) : [];
}
