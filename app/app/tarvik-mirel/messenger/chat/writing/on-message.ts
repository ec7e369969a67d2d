import type { Chat, ChatMessage } from '#data';
import { A } from '#kit';
import { refresh } from '#shell';
import { messageById } from '../chats.ts';
import { cxCur } from '../mine.ts';

/** An action on a message of the open chat, which the element names. Once that one is deleted, nothing happens. */
export function onMessage(action: string, run: (message: ChatMessage, chat: Chat, el: HTMLElement) => unknown): void {
  A[action] = (el) => {
    const chat = cxCur();
    const message = chat && messageById(chat.id, el.dataset.id);
    if (message) run(message, chat, el);
  };
}

/** Shows a message in another way than until now, to the user alone. */
export function turnOver(turned: Set<string>, id: string): void {
  if (!turned.delete(id)) turned.add(id);
  refresh();
}
