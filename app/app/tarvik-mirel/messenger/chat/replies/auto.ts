import type { Chat, ChatMessage } from '#data';

/** Who is writing an answer, by chat. */
const typing = new Map<string, string>();

/** The id of who is writing in a chat now. */
export const typingIn = ({ id }: Chat): string | undefined => typing.get(id);

/** Lets the other side read a message of the user's, and answer it. */
export function cxAuto(_message: ChatMessage): void {}
