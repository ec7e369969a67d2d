import { A, type Data, open } from '#kit';

/**
 * What opens the chat with that id, or the one with the colleague who has it, or with the company of that name. The next
 * message there can begin with a text. Nothing comes back where the user can't write. The messenger fills this.
 */
export const toChat = open((_id: string): ((begin?: string) => void) | undefined => undefined);

/** `toChat` for a button or a line. */
export const chatLink = (id: string): Data | undefined => toChat(id) && { a: 'toChat', id };

A.toChat = ({ dataset: { id = '' } }) => toChat(id)?.();
