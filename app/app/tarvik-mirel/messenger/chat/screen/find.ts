import type { Chat, ChatMessage } from '#data';
import { $, A, mobileOn, run, S, showMessage } from '#kit';
import { drawItem } from '#records';
import { refresh } from '#shell';
import { messageById } from '../chats.ts';
import { cxCur } from '../mine.ts';
import { box, openChat, talkView } from '../open.ts';
import { nextHit } from './hits.ts';
import { talk } from './messages.ts';

/** Brings a message into the middle, however far away it is. */
function show(chat: Chat, message: ChatMessage): HTMLElement | undefined {
  // On the phone, what was sent in a chat is listed on a screen of its own.
  if (!talkView(chat)) openChat(chat);
  const view = talkView(chat);
  if (!view) return;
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
  if (message) show(chat, message)?.focus({ preventScroll: true });
};

/** Leads to a found message, so many further on; without a step, to the first. */
function seek(step?: number): void {
  const chat = cxCur();
  const next = chat && nextHit(chat, step);
  refresh();
  if (next) show(chat, next);
}

A.cxFindT = () => {
  const isNew = S.cx.find === null;
  S.cx.find = isNew ? '' : null;
  refresh();
  (isNew ? $('[data-in=cxFind]') : box())?.focus({ preventScroll: true });
};

/** Searches the open chat for a text. */
export function findInChat(text: string): void {
  S.cx.find = text;
  seek();
}

A.cxFind = ({ value }: HTMLInputElement) => {
  if (value || !mobileOn()) return findInChat(value);
  // There, the field comes with what the list of chats has found, and goes with it.
  S.cx.find = null;
  refresh();
};

A.cxFindStep = ({ dataset: { v } }) => seek(Number(v));

/** In the search, Enter leads on, and Escape ends it before it leads back to the list. */
addEventListener(
  'keydown',
  (event) => {
    const { key, target, shiftKey } = event;
    if (!(target as Element).matches?.('[data-in=cxFind]') || (key !== 'Enter' && key !== 'Escape')) return;
    event.preventDefault();
    event.stopPropagation();
    if (key === 'Enter') seek(shiftKey ? -1 : 1);
    else run('cxFindT');
  },
  true,
);
