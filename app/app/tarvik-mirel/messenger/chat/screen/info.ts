/*
 * Builds the pane beside a chat that shows its participants, what was sent there and the user's
 * own settings for it. `chatInfo` only puts the frame of `files` in place; `mountChat` then calls
 * `files` again to draw the rows into `#chatFiles`, so that id must stay the same in both. The
 * switches hand their new value to `FN` handlers, which store it with `changeMarks` for the chat
 * that `cxCur` gives at that moment.
 */
import type { Chat, ChatMessage } from '#data';
import { A, av, FN, html, ibtn, item, type Markup, note, type Pane, S, setting, sw, tile, toast } from '#kit';
import { type Body, changeButton, fileIcon, longList, PER } from '#records';
import { refresh } from '#shell';
import { changeMarks, marksIn } from '../marks.ts';
import { cxCur } from '../mine.ts';
import { cxOnline, cxOrg, cxPerson, membersOf } from '../people.ts';
import { attachmentWords, cxTime, cxTitle } from '../words.ts';
import { cxAv, face } from './avatar.ts';
import { isPinned } from './listed.ts';

/** How many of all employees stand for the others. */
const SOME = 8;

function member(id: string): Markup {
  const { name, role, org } = cxPerson(id);
  return item(
    html`${face(av(name, 32), cxOnline(id) === 'online')}<div><b>${name}</b><small>${[org, role].filter(Boolean).join(', ')}</small></div>`,
  );
}

/**
 * A plain file is missing here on purpose: `fileIcon` finds its icon by its name.
 */
const ICONS: Record<string, string> = { img: 'image', doc: 'receipt' };

/**
 * Relies on `files` having left out messages without an attachment, hence `att!`.
 */
function file({ id, a, at, att }: ChatMessage): Markup {
  const { name } = attachmentWords(att!);
  return item(
    html`${tile(ICONS[att!.kind] ?? fileIcon(name))}<div><b>${name}</b><small>${cxPerson(a).name} · ${cxTime(at)}</small></div>`,
    { a: 'cxJump', id },
  );
}

/** Everything that was sent in a chat, the latest first. */
export const files = ({ msgs }: Chat): Body<ChatMessage> =>
  longList(
    msgs.filter(({ att }) => att?.kind === 'file' || att?.kind === 'img' || att?.kind === 'doc').reverse(),
    file,
  );

function settings(chat: Chat): Markup {
  const { mute, autoTr } = marksIn(chat);
  const line = (title: string, text: string, on: boolean, fn: string) =>
    setting(title, text, sw(on, 'sw', { fn }, title));
  // Automatic translation is offered only where the chat has a `lang`.
  return html`<section><h3>Настройки</h3>
    ${line('Уведомления', mute ? 'Только упоминания' : 'Все сообщения', !mute, 'cxMute')}
    ${line('Закрепить чат', 'Наверху списка', isPinned(chat), 'cxPinChat')}
    ${chat.lang && line('Автоперевод', 'Сообщения на английском переводятся на русский', !!autoTr, 'cxAutoTr')}</section>`;
}

/** More about a chat: who reads it, what was sent there, and what the user wants to hear of it. */
export function chatInfo(chat: Chat): Pane {
  // A chat without `members` is open to all employees: it shows at most the first 8 of
  // `membersOf`, names no number and has no button to add anyone.
  const { kind, members } = chat;
  const people = membersOf(chat);
  const { items, frame } = files(chat);
  const isPartner = PER()?.ext;
  return {
    title: 'Информация',
    head: html`<h3 class="grow">Информация</h3>${ibtn('x', 'cxInfo', 'Закрыть')}`,
    body: html`<div class="stack">
      <div class="about">${cxAv(chat, 56)}<b>${cxTitle(chat)}</b></div>
      ${kind === 'ext' && !isPartner && note('shield', `Внешний чат: участники из ${cxOrg(chat)} видят только этот чат и документы, которые в него отправили.`)}
      <section><h3>Участники · ${members ? people.length : 'все сотрудники'}</h3>
        ${(members ? people : people.slice(0, SOME)).map(member)}
        ${members && !isPartner && changeButton('chat', 'Добавить участника', { icon: 'userplus', cls: 'sm', a: 'cxAdd' })}</section>
      <section id="chatFiles"><h3>Файлы и документы · ${items.length}</h3>${items.length ? frame : html`<p class="muted">Пока нет</p>`}</section>
      ${settings(chat)}
    </div>`,
  };
}

A.cxInfo = () => {
  S.cx.info = !S.cx.info;
  refresh();
};

// The switch says "notify", the mark says "mute", so the value is turned round: switched on, it
// stores `mute: false`.
FN.cxMute = (on: boolean) => changeMarks(cxCur()!, { mute: !on });

// An explicit `false` counts too: `isPinned` falls back on the chat's own `pin` only while the
// mark is unset.
FN.cxPinChat = (pin: boolean) => changeMarks(cxCur()!, { pin });

FN.cxAutoTr = (autoTr: boolean) => {
  // These ids are exceptions to the setting. Kept after it changes, they would mean the opposite.
  S.cx.turned.clear();
  changeMarks(cxCur()!, { autoTr });
  toast(autoTr ? 'Автоперевод включён' : 'Автоперевод выключен', 'info');
};
