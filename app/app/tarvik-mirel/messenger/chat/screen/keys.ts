import { $, inFrame, run, S } from '#kit';
import { screenKey } from '#records';
import { SHORTCUTS } from '#shell';
import { cxCur } from '../mine.ts';
import { box, openChat } from '../open.ts';
import { listed } from './listed.ts';

/** Gives a key a meaning in the messenger. Whoever is writing holds Alt. */
function chatKey(key: string, act: () => void): void {
  const use = () => inFrame('#chat') && act();
  screenKey(key, use);
  screenKey(`Alt+${key}`, use, true);
}

/** Opens the chat that lies so many lines further down in the list. Whoever was writing goes on to write there. */
function step(by: number): void {
  const wasWriting = document.activeElement === box();
  const chats = listed();
  const next = chats[chats.indexOf(cxCur()!) + by];
  if (!next) return;
  openChat(next);
  // Among unread chats, the open one has just left the list.
  (wasWriting ? box() : ($('#chat [aria-current]') ?? $('#chat [role=group]')))?.focus({ preventScroll: true });
}

chatKey('KeyJ', () => step(1));
chatKey('KeyK', () => step(-1));
chatKey('KeyF', () => (S.cx.find === null ? run('cxFindT') : $('[data-in=cxFind]')?.focus()));
chatKey('KeyI', () => {
  run('cxInfo');
  // It may have taken the place of the list.
  if (document.activeElement !== box()) $('#chat .pane + .pane + .pane')?.focus({ preventScroll: true });
});
chatKey('KeyR', () => {
  const answer = $('.msg:focus-within [data-a=cxReply]');
  if (answer) answer.click();
  else box()?.focus();
});

SHORTCUTS.push([
  'В сообщениях',
  [
    ['Следующий и предыдущий чат', 'J K'],
    ['Написать или ответить на выбранное сообщение', 'R'],
    ['Поиск в чате', 'F'],
    ['Участники, файлы и настройки', 'I'],
    ['От сообщения к сообщению', '↑ ↓'],
    ['Кнопки сообщения', '← →'],
    ['Вернуться к списку', 'Esc'],
    ['То же самое, пока пишете', 'Alt J'],
  ],
]);
