/*
 * Puts together the pane in which a chat is read and written: a head with tools, the strips above
 * the messages, the messages themselves and the composer. It changes no state itself; the buttons
 * name actions that do, and the next drawing reads S.cx again. The search strip and the pressed
 * state of its button both follow S.cx.find, where null means closed and an empty string means
 * open with nothing typed.
 */
import { type Chat, ME, PST } from '#data';
import { conversation, empty, findHTML, html, ibtn, ic, labelOf, type Markup, named, type Pane, S } from '#kit';
import { messageById } from '../chats.ts';
import { cxOnline, membersOf } from '../people.ts';
import { summary } from '../replies/summary.ts';
import { cxPrev, cxReaders, cxSub, cxTitle } from '../words.ts';
import { chatComposer } from '../writing/composer.ts';
import { cxAv } from './avatar.ts';
import { hits } from './hits.ts';
import { talk, typingRow } from './messages.ts';

/** Whether the other one of two people is there. */
export const presence = (chat: Chat): string =>
  labelOf(PST, cxOnline(membersOf(chat).find((id) => id !== ME.id) ?? ME.id)).toLowerCase();

/** Who is there, or who reads along. */
function about(chat: Chat): string {
  // A personal chat tells whether the other person is there, an outside or group chat who reads
  // it. A document's chat falls back to a general label when cxSub has nothing to say.
  switch (chat.kind) {
    case 'dm':
      return presence(chat);
    case 'ext':
      return `внешний чат · ${cxReaders(chat)} · видят только участники`;
    case 'channel':
      return 'канал · читают все сотрудники';
    case 'doc':
      return cxSub(chat) || 'обсуждение документа';
    case 'group':
      return cxReaders(chat);
  }
}

function head(chat: Chat): Markup {
  // A channel has no call buttons; the other tools are there for every kind of chat.
  const { find, info } = S.cx;
  return html`${named(cxAv(chat, 36), cxTitle(chat), about(chat))}
    <div class="tools">
      ${ibtn('search', 'cxFindT', 'Поиск в чате', { pressed: find !== null })}
      ${chat.kind !== 'channel' && html`${ibtn('call', 'cxCall', 'Позвонить')}${ibtn('video', { a: 'cxCall', v: 'video' }, 'Видеозвонок')}`}
      ${ibtn('spark', 'cxSum', 'Mirel: кратко о переписке')}
      ${ibtn('info', 'cxInfo', 'Информация о чате', { pressed: info })}
    </div>`;
}

function pinned(chat: Chat): Markup | undefined {
  // When no message is found for the pinned id, the result is undefined and no strip appears.
  const message = messageById(chat.id, chat.pinned);
  return (
    message &&
    html`<button type="button" class="pinned" data-a="cxJump" data-id="${message.id}">${ic('pin', 14)}<b>Закреплено</b><span class="cut">${cxPrev(message)}</span></button>`
  );
}

function search(chat: Chat): Markup {
  // No result from hits means that there is no search to report on, so the counter is left out. An
  // empty list of finds shows "Не найдено" instead. The step buttons are disabled in both cases.
  const { found, at } = hits(chat) ?? {};
  // The step goes into data-v, -1 for the previous find and 1 for the next.
  const step = (icon: string, v: number, title: string) =>
    ibtn(icon, { a: 'cxFindStep', v }, title, { cls: 'ghost sm', disabled: !found?.length });
  return html`<div class="searching">
    ${findHTML(S.cx.find ?? '', 'Найти в чате', { in: 'cxFind' }, 'Найти в чате', found?.length)}
    ${found && html`<small class="num">${found.length ? `${at} из ${found.length}` : 'Не найдено'}</small>`}
    ${step('chevu', -1, 'Предыдущее (Shift+Enter)')}${step('chevd', 1, 'Следующее (Enter)')}
  </div>`;
}

/** What stays in sight above the messages of a chat, and those. */
export const chatBody = (chat: Chat) => ({
  above: [S.cx.find !== null && search(chat), pinned(chat), summary(chat)],
  body: conversation(
    `talk-${chat.id}`,
    [
      chat.msgs.length ? talk(chat).frame : empty('msg', 'Сообщений пока нет', 'Напишите первое сообщение'),
      typingRow(chat),
    ],
    true,
  ),
});

/**
 * The spread brings in the strips and the messages from chatBody, so this adds just the title, the
 * head and the composer.
 */
export const conversationPane = (chat: Chat): Pane => ({
  title: 'Переписка',
  head: head(chat),
  ...chatBody(chat),
  foot: chatComposer(chat),
});

/**
 * Takes the place of a conversation when there is no chat to show, and so has neither head nor
 * composer.
 */
export const NO_CHAT: Pane = {
  title: 'Переписка',
  body: empty('msg', 'Выберите чат', 'Переписка с командой, клиентами и поставщиками'),
};
