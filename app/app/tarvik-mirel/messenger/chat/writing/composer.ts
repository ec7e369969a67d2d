import type { Chat } from '#data';
import { html, type Piece } from '#kit';

/** Where the user writes in a chat; in a channel of others, why that isn't so. */
export const writing = (_chat: Chat): Piece => html``;
