// In a chat of 5 000 messages, against one of fifty.
import { LONG, SHORT, search } from './chats/chats.ts';

export const ours = () => search(LONG);
export const plain = () => search(SHORT);
