import { type Attachment, type Chat, type ChatMessage, ME } from '#data';
import { dayMonth, daysFromToday, hhmm, html, inFull, type Markup, spokenDay } from '#kit';
import { ENT, type Row, xGet } from '#records';
import { cxIsExt, cxOrg, cxPerson } from './people.ts';

/** What a chat is called for the user: after the other side. */
export function cxTitle(chat: Chat): string {
  const { kind, n = '', members = [], doc } = chat;
  if (kind === 'ext') return cxIsExt(ME.id) ? 'Tarvik Group' : cxOrg(chat);
  if (kind === 'doc') return `Счёт ${doc}`;
  const other = members.find((id) => id !== ME.id);
  return kind === 'dm' && other ? cxPerson(other).name : n;
}

/** What it is about, in a line. */
export function cxSub({ kind, sub = '', doc }: Chat): string {
  const invoice = kind === 'doc' && xGet('invoice', doc);
  return invoice ? `${invoice.cl} · обсуждение` : sub;
}

/** How many days ago a moment was. */
const daysAgo = (at: number): number => -Math.floor(daysFromToday(new Date(at)));

/** When a message was written, in a word. */
export function cxTime(at: number): string {
  const days = daysAgo(at);
  return days === 0 ? hhmm(new Date(at)) : days === 1 ? 'вчера' : dayMonth(new Date(at));
}

/** The day that stands above its messages. */
export const cxDay = (at: number): string => ['Сегодня', 'Вчера'][daysAgo(at)] ?? spokenDay(new Date(at));

function attachmentText(att: Attachment): string {
  switch (att.kind) {
    case 'file':
      return `Файл: ${att.n}`;
    case 'img':
      return 'Фото';
    case 'voice':
      return `Голосовое сообщение ${att.dur}`;
    case 'poll':
      return `Опрос: ${att.q}`;
    case 'geo':
      return 'Геопозиция';
    case 'doc':
      return `Документ ${att.id}`;
  }
}

/** What can be read in an attachment, beside its kind. */
export function attachmentName(att: Attachment): string {
  switch (att.kind) {
    case 'file':
      return att.n;
    case 'img':
      return att.cap;
    case 'voice':
      return att.said ?? '';
    case 'poll':
      return att.q;
    case 'geo':
      return att.t;
    case 'doc':
      return att.id;
  }
}

/** What a paper comes to, written out. */
export function cxAmount(type: string, r: Row): string {
  const amount = ENT[type]?.fields.find(({ t }) => t === 'money');
  const value = amount && r[amount.k];
  return typeof value === 'number' && value > 0 ? inFull(value) : '';
}

/** A message in one line, of so many characters at most. */
export function cxPrev(message?: ChatMessage, most = Number.POSITIVE_INFINITY): string {
  const text = message?.t.replace(/\s+/g, ' ') || (message?.att ? attachmentText(message.att) : '');
  return text.length > most ? `${text.slice(0, most - 1).trimEnd()}…` : text;
}

/** "@Имя" or "@Имя Фамилия". */
const MENTION = /(@[А-ЯЁA-Z][а-яёa-z]+(?: [А-ЯЁA-Z][а-яёa-z]+)?)/g;

/** What somebody has written, with the people who are mentioned in it. */
export const cxText = (text: string): Markup =>
  html`${text.split(MENTION).map((part, i) => (i % 2 ? html`<b class="mention">${part}</b>` : part))}`;
