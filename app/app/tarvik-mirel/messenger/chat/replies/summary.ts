import type { Chat } from '#data';
import type { Piece } from '#kit';

/** What Mirel says that a chat comes to, once the user has asked. */
export const summary = (_chat: Chat): Piece => '';
