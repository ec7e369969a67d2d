import type { ChatMessage } from '#data';

/** Lets the other side read a message of the user's, and answer it. */
export function cxAuto(_message: ChatMessage): void {}
