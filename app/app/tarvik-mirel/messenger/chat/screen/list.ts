/*
 * Draws the list of chats and reacts to its search field, filters and lines. `A.cxQ` and `A.cxF`
 * only write to `S.cx` and refresh; `listed` then reads both values and decides which chats
 * `chatList` turns into lines. `chatList` leaves the element around each line to its caller, and
 * `listPane` makes it a choice that marks the open chat.
 */
import { type Chat, ME } from '#data';
import {
  A,
  chips,
  choice,
  counter,
  type Data,
  dropSecondClick,
  empty,
  findHTML,
  html,
  ibtn,
  ic,
  last,
  type Markup,
  type Pane,
  S,
  tag,
} from '#kit';
import { mayChange, PER } from '#records';
import { refresh } from '#shell';
import { chatById } from '../chats.ts';
import { marksIn } from '../marks.ts';
import { cxUnread } from '../mine.ts';
import { openChat } from '../open.ts';
import { cxOnline, cxShort } from '../people.ts';
import { typingIn } from '../replies/auto.ts';
import type { ChatFilter } from '../state.ts';
import { cxPrev, cxTime, cxTitle } from '../words.ts';
import { cxAv, face } from './avatar.ts';
import { findInChat } from './find.ts';
import { finder } from './hits.ts';
import { isCalled, isPinned, listed } from './listed.ts';

/**
 * Each value must be a key of `PASSES`, which `listed` looks up without a check.
 */
const FILTERS: [ChatFilter, string][] = [
  ['all', 'Все'],
  ['unread', 'Непрочитанные'],
  ['team', 'Команда'],
  ['client', 'Клиенты'],
  ['supplier', 'Поставщики'],
  ['channel', 'Каналы'],
];

/** What happens in a chat, or what was said last. */
function lastLine(chat: Chat): string {
  const typing = typingIn(chat);
  if (typing) return `${cxShort(typing)} печатает…`;
  // An empty chat has no last message, and `cxPrev` makes an empty line of that. A system message
  // goes without a name, since nobody said it.
  const message = last(chat.msgs);
  if (!message || message.sys) return cxPrev(message);
  // In a `dm` the title already names the other person, so "Готово" stands alone there, while a
  // group shows the short name before it and the user's own message reads "Вы: Готово".
  const who = message.a === ME.id ? 'Вы: ' : chat.kind === 'dm' ? '' : `${cxShort(message.a)}: `;
  return who + cxPrev(message);
}

function line(chat: Chat): Markup {
  const { kind, side, msgs, members } = chat;
  const unread = cxUnread(chat);
  // Only a `dm` can show presence, and the user's own is left out, or it could stand for the other
  // person's.
  const isThere = kind === 'dm' && members?.some((one) => one !== ME.id && cxOnline(one) === 'online');
  const latest = last(msgs);
  return html`${face(cxAv(chat, 40), isThere)}<span class="name">
      <span class="row"><b class="cut">${cxTitle(chat)}</b>${side && !PER()?.ext && tag(side === 'client' ? 'клиент' : 'поставщик')}${marksIn(chat).mute && html`<span title="Без уведомлений">${ic('belloff', 12)}</span>`}${latest && html`<small>${cxTime(latest.at)}</small>`}</span>
      <span class="row"><span class="grow cut ${typingIn(chat) && 'toned acc'}">${lastLine(chat)}</span>${isPinned(chat) && html`<span title="Закреплён">${ic('pin', 12)}</span>`}${unread > 0 && counter(unread, 'acc')}</span>
    </span>`;
}

/** The user's chats, each in a `frame` of its own that opens it, and how to find, begin and narrow them down. */
export function chatList(frame: (inside: Markup, action: Data, chat: Chat) => Markup) {
  const chats = listed();
  const isPartner = PER()?.ext;
  const { q, f } = S.cx;
  // The number of hits is given only during a search. Spaces alone are no search, just as `finder`
  // trims them away.
  const found = q.trim() ? chats.length : undefined;
  return {
    find: findHTML(q, 'Поиск по чатам и сообщениям', { in: 'cxQ' }, 'Поиск по чатам', found),
    add: !isPartner && mayChange('chat') && ibtn('plus', 'cxNew', 'Новый чат'),
    filters: !isPartner && chips(FILTERS, f, 'cxF'),
    lines: chats.length
      ? chats.map((chat) => frame(line(chat), { a: 'cxOpen', id: chat.id }, chat))
      : empty('search', 'Ничего не найдено', 'Измените запрос или фильтр'),
  };
}

export function listPane(open: Chat | undefined): Pane {
  // Compares objects, not ids: `open` must be the same object that `listed` returns, or no line is
  // marked.
  const { find, add, filters, lines } = chatList((inside, action, chat) => choice(inside, action, chat === open));
  return { title: 'Чаты', head: html`${find}${add}`, above: filters, body: lines };
}

A.cxOpen = ({ dataset: { id } }) => {
  const chat = chatById(id);
  if (!chat) return;
  openChat(chat);
  // It may have left the list, and another one have come beneath the pointer.
  dropSecondClick();
  // What was found there is shown at once.
  const text = finder(S.cx.q);
  // A chat found by its name opens without a search inside, even if messages match too. One that
  // is listed for its messages alone goes on with the same query.
  if (text && !isCalled(chat, text)) findInChat(S.cx.q);
};

A.cxF = ({ dataset: { v } }) => {
  S.cx.f = v as ChatFilter;
  refresh();
};

// Keeps the text as typed, so a space at the end survives the redraw; whoever reads it trims it.
A.cxQ = ({ value }: HTMLInputElement) => {
  S.cx.q = value;
  refresh();
};
