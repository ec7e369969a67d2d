import { type Chat, ME } from '#data';
import { $, data, empty, html, ibtn, type Markup, named, place, S } from '#kit';
import { cxMarkRead } from '#messenger/chat/marks.ts';
import { cxCur } from '#messenger/chat/mine.ts';
import { box, showChat } from '#messenger/chat/open.ts';
import { cxAv } from '#messenger/chat/screen/avatar.ts';
import { chatBody, presence } from '#messenger/chat/screen/conversation.ts';
import { talk } from '#messenger/chat/screen/messages.ts';
import { cxReaders, cxTitle } from '#messenger/chat/words.ts';
import { beginMessage } from '#messenger/chat/writing/begin.ts';
import { chatComposer } from '#messenger/chat/writing/composer.ts';
import { drawRuns, PER } from '#records';
import { whoActs } from '#roles/switching/apply.ts';
import { mgo } from '../shell/navigation.ts';
import { onPhone } from '../shell/on-phone.ts';
import { mNav } from '../shell/parts.ts';
import { MS, toScreen } from '../shell/screens.ts';
import './attach.ts';

/** The chat that a screen is about, which then is the open one. Where the user has no part in it, another one is. */
export function chatOf(id: string): Chat | undefined {
  if (id) S.cx.cur = id;
  return cxCur();
}

/** Who reads a chat, in a few words. */
function cxSubM(chat: Chat): string {
  switch (chat.kind) {
    case 'dm':
      return presence(chat);
    case 'ext': {
      const side = chat.side === 'client' ? 'клиент' : 'поставщик';
      return PER()?.ext ? cxReaders(chat) : `${side} · ${cxReaders(chat)}`;
    }
    case 'channel':
      return 'канал';
    case 'doc':
      return 'обсуждение документа';
    case 'group':
      return cxReaders(chat);
  }
}

/** Whom the user writes to, which leads to more about the chat. */
const whom = (chat: Chat): Markup =>
  html`<button type="button" title="О чате"${data(toScreen('mc_info', chat.id))}>${named(cxAv(chat, 32), cxTitle(chat), cxSubM(chat))}</button>`;

const tools = ({ kind }: Chat): Markup =>
  html`${kind !== 'channel' && ibtn('call', 'cxCall', 'Позвонить')}${ibtn('spark', 'cxSum', 'Mirel: кратко о переписке')}`;

/** So many messages fill the small picture of a chat. */
const PICTURED = 8;

MS.mc_chat = {
  title: 'Переписка',
  desc: 'Чат на телефоне: ответ на сообщение, реакции, документы из системы, голосовые с расшифровкой, опросы, звонок и итог от Mirel. Нажмите на сообщение — откроются действия.',
  hints: ['Нажмите на сообщение', 'Скрепка: документ, фото, опрос', 'Mirel: кратко о переписке'],
  mod: 'chat',
  render(p) {
    const chat = chatOf(p);
    if (!chat) return html`${mNav('Переписка')}${empty('msg', 'Чатов пока нет')}`;
    const { above, body } = chatBody(chat);
    return html`${mNav(whom(chat), tools(chat))}<div class="m-talk m-chat">${above}${body}</div>`;
  },
  foot(p) {
    const chat = chatOf(p);
    return (
      chat &&
      chatComposer(chat, {
        placeholder: chat.kind === 'ext' ? `Увидят участники ${cxTitle(chat)}` : 'Сообщение',
        tools: ibtn('clip', 'cxAttachM', 'Прикрепить'),
      })
    );
  },
  mount(body, p) {
    const chat = chatOf(p);
    if (!chat) return;
    drawRuns($('message-scroll', body)!, talk(chat));
    // Whoever looks on in the user's place hasn't read it for them.
    if (whoActs() === ME.name) cxMarkRead(chat);
    beginMessage();
  },
  picture(body) {
    const run = $('.run:last-of-type', body);
    if (!run) return;
    const { items, item } = talk(cxCur()!);
    const first = Math.max(0, items.length - PICTURED);
    place(run, html`${items.slice(first).map((message, i) => item(message, first + i))}`);
  },
};

onPhone(showChat, (_, { id }) => {
  const { begin } = S.cx;
  mgo('mc_chat', id);
  // Whoever has asked for the beginning of a message goes on with it.
  if (begin) box()?.focus();
});
