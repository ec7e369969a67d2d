import type { Chat, ChatMessage } from '#data';
import { $, A, S, showMessage } from '#kit';
import { drawItem } from '#records';
import { refresh } from '#shell';
import { messageById } from '../chats.ts';
import { cxCur } from '../mine.ts';
import { hits } from './hits.ts';
import { talk } from './messages.ts';

/** The message that the search has led to. */
let hit: string | undefined;

/** Brings a message into the middle, however far away it is. */
function show(chat: Chat, message: ChatMessage): HTMLElement {
  const view = $('#chat message-scroll')!;
  drawItem(view, talk(chat), message);
  const el = $(`.msg[data-id="${message.id}"]`, view)!;
  showMessage(el);
  $('.bubble', el)?.animate(
    [{ outline: '3px solid var(--accent)', offset: 0 }, { outline: '3px solid transparent' }],
    1400,
  );
  return el;
}

A.cxJump = ({ dataset: { id } }) => {
  const chat = cxCur();
  const message = chat && messageById(chat.id, id);
  if (message) show(chat, message).focus({ preventScroll: true });
};

/** Leads to the next message that was found, or to the one before. */
function step(by: number): void {
  const chat = cxCur();
  const found = chat && hits(chat);
  if (!found) return;
  const at = found.findIndex(({ id }) => id === hit);
  const next = found.at((at + by) % found.length);
  hit = next?.id;
  if (next) show(chat, next);
}

A.cxFindT = () => {
  S.cx.find = S.cx.find === null ? '' : null;
  refresh();
  $('#chat [data-in=cxFind]')?.focus();
};

A.cxFind = ({ value }: HTMLInputElement) => {
  S.cx.find = value;
  refresh();
  hit = undefined;
  step(1);
};

document.addEventListener('keydown', (event) => {
  if (event.key !== 'Enter' || !(event.target as Element).matches('[data-in=cxFind]')) return;
  event.preventDefault();
  step(event.shiftKey ? -1 : 1);
});
