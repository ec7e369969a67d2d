import { type Chat, ME } from '#data';
import {
  A,
  chips,
  choice,
  counter,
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
  const message = last(chat.msgs);
  if (!message || message.sys) return cxPrev(message);
  const who = message.a === ME.id ? 'Вы: ' : chat.kind === 'dm' ? '' : `${cxShort(message.a)}: `;
  return who + cxPrev(message);
}

function line(chat: Chat, open: Chat | undefined): Markup {
  const { id, kind, side, msgs, members } = chat;
  const unread = cxUnread(chat);
  const isThere = kind === 'dm' && members?.some((one) => one !== ME.id && cxOnline(one) === 'online');
  const latest = last(msgs);
  return choice(
    html`${face(cxAv(chat, 40), isThere)}<span class="name">
      <span class="row"><b class="cut">${cxTitle(chat)}</b>${side && !PER()?.ext && tag(side === 'client' ? 'клиент' : 'поставщик')}${marksIn(chat).mute && html`<span title="Без уведомлений">${ic('belloff', 12)}</span>`}${latest && html`<small>${cxTime(latest.at)}</small>`}</span>
      <span class="row"><span class="grow cut ${typingIn(chat) && 'toned acc'}">${lastLine(chat)}</span>${isPinned(chat) && html`<span title="Закреплён">${ic('pin', 12)}</span>`}${unread > 0 && counter(unread, 'acc')}</span>
    </span>`,
    { a: 'cxOpen', id },
    chat === open,
  );
}

export function chatList(open: Chat | undefined): Pane {
  const chats = listed();
  const isPartner = PER()?.ext;
  const { q, f } = S.cx;
  return {
    title: 'Чаты',
    head: html`${findHTML(q, 'Поиск по чатам и сообщениям', { in: 'cxQ' }, 'Поиск по чатам', q.trim() ? chats.length : undefined)}${
      !isPartner && mayChange('chat') && ibtn('plus', 'cxNew', 'Новый чат')
    }`,
    above: !isPartner && chips(FILTERS, f, 'cxF'),
    body: chats.length
      ? chats.map((chat) => line(chat, open))
      : empty('search', 'Ничего не найдено', 'Измените запрос или фильтр'),
  };
}

A.cxOpen = ({ dataset: { id } }) => {
  const chat = chatById(id);
  if (!chat) return;
  openChat(chat);
  // It may have left the list, and another one have come beneath the pointer.
  dropSecondClick();
  // What was found there is shown at once.
  const text = finder(S.cx.q);
  if (text && !isCalled(chat, text)) findInChat(S.cx.q);
};

A.cxF = ({ dataset: { v } }) => {
  S.cx.f = v as ChatFilter;
  refresh();
};

A.cxQ = ({ value }: HTMLInputElement) => {
  S.cx.q = value;
  refresh();
};
