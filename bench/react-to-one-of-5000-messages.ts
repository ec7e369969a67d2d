// In a chat of 5 000 messages, against one of fifty.
import { LONG, react, SHORT } from './chats/chats.ts';

export const ours = () => react(LONG);
export const plain = () => react(SHORT);
