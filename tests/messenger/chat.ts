import { last, S } from '#kit';
import { chatById } from '#messenger/chat/chats.ts';

/** A chat; without an id, the open one. */
export const chat = (id = S.cx.cur!) => chatById(id)!;

export const lastIn = (id?: string) => last(chat(id).msgs)!;
