import { type Attachment, type Chat, type ChatMessage, ME } from '#data';
import { count, dayMonth, daysFromToday, hhmm, html, type Markup, spokenDay } from '#kit';
import { PER, xGet } from '#records';
import { cxOrg, cxPerson, membersOf } from './people.ts';

/** What a chat is called for the user: after the other side. */
export function cxTitle(chat: Chat): string {
  const { kind, n = '', members = [], doc } = chat;
  if (kind === 'ext') return PER()?.ext ? 'Tarvik Group' : cxOrg(chat);
  if (kind === 'doc') return `Счёт ${doc}`;
  const other = members.find((id) => id !== ME.id);
  return kind === 'dm' && other ? cxPerson(other).name : n;
}

/** What it is about, in a line. */
export function cxSub({ kind, sub = '', doc }: Chat): string {
  const invoice = kind === 'doc' && xGet('invoice', doc);
  return invoice ? `${invoice.cl} · обсуждение` : sub;
}

/** How many people read a chat, in words. */
export const cxReaders = (chat: Chat): string => count(membersOf(chat).length, 'участник', 'участника', 'участников');

/** How many days ago a moment was. */
const daysAgo = (at: number): number => -Math.floor(daysFromToday(new Date(at)));

/** When a message was written, in a word. */
export function cxTime(at: number): string {
  const days = daysAgo(at);
  return days === 0 ? hhmm(new Date(at)) : days === 1 ? 'вчера' : dayMonth(new Date(at));
}

/** The day that stands above its messages. */
export const cxDay = (at: number): string => ['Сегодня', 'Вчера'][daysAgo(at)] ?? spokenDay(new Date(at));

/** What can be read in an attachment, and how a line speaks of it. */
export function attachmentWords(att: Attachment): { name: string; line: string } {
  switch (att.kind) {
    case 'file':
      return { name: att.n, line: `Файл: ${att.n}` };
    case 'img':
      return { name: att.cap, line: 'Фото' };
    case 'voice':
      return { name: att.said ?? '', line: `Голосовое сообщение ${att.dur}` };
    case 'poll':
      return { name: att.q, line: `Опрос: ${att.q}` };
    case 'geo':
      return { name: att.t, line: 'Геопозиция' };
    case 'doc':
      return { name: att.id, line: `Документ ${att.id}` };
  }
}

/** A message in one line, of so many characters at most. */
export function cxPrev(message?: ChatMessage, most = Number.POSITIVE_INFINITY): string {
  const text = message?.t.replace(/\s+/g, ' ') || (message?.att ? attachmentWords(message.att).line : '');
  return text.length > most ? `${text.slice(0, most - 1).trimEnd()}…` : text;
}

/** "@Имя" or "@Имя Фамилия". */
const MENTION = /(@[А-ЯЁA-Z][а-яёa-z]+(?: [А-ЯЁA-Z][а-яёa-z]+)?)/g;

/** What somebody has written, with the people who are mentioned in it. */
export const cxText = (text: string): Markup =>
  html`${text.split(MENTION).map((part, i) => (i % 2 ? html`<b class="mention">${part}</b>` : part))}`;
