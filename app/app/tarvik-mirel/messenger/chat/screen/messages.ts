import { type Chat, type ChatMessage, CX_REACT, ME } from '#data';
import { avs, between, html, ibtn, ic, type Markup, message, mobileOn, quote, timeOf, writing } from '#kit';
import { type Body, longTalk } from '#records';
import { attachment } from '../attachments/attachment.ts';
import { messageById, numberOf } from '../chats.ts';
import { readUntil } from '../marks.ts';
import { isTranslated, mayWrite } from '../mine.ts';
import { cxPerson, membersOf } from '../people.ts';
import { typingIn } from '../replies/auto.ts';
import { cxDay, cxPrev, cxText, cxTime } from '../words.ts';
import { says, wanted } from './hits.ts';

/** So many milliseconds apart, messages of one person belong together. */
const AT_ONCE = 300_000;

/** The number of the last message that somebody else has read. Whoever writes has read what was there. */
function readByOthers(chat: Chat): number {
  const answer = chat.msgs.findLast(({ a, sys }) => a !== ME.id && !sys);
  const others = membersOf(chat).filter((id) => id !== ME.id);
  return Math.max(answer ? numberOf(answer.id) : 0, ...others.map((id) => readUntil(chat, id)));
}

function answered(chat: Chat, id: string | undefined): Markup | undefined {
  const said = messageById(chat.id, id);
  return said && quote(cxPerson(said.a).name, cxPrev(said, 90), { a: 'cxJump', id: said.id });
}

const reactions = ({ id, react = {} }: ChatMessage): Markup[] =>
  CX_REACT.flatMap(([icon, label]) => {
    const who = react[icon] ?? [];
    const names = who.map((one) => cxPerson(one).name).join(', ');
    const isMine = who.includes(ME.id);
    return who.length
      ? html`<button type="button" class="chip ${isMine && 'on'}" aria-pressed="${String(isMine)}" title="${names}" aria-label="${label}: ${names}" data-once data-a="cxReact" data-id="${id}" data-v="${icon}">${ic(icon, 14)}${who.length}</button>`
      : [];
  });

function acts(chat: Chat, { id }: ChatMessage): Markup {
  const act = (icon: string, a: string, title: string, v?: string) =>
    ibtn(icon, { a, id, v }, title, { cls: 'ghost xs', s: 14 });
  return html`<div class="acts">${mayWrite(chat) && act('undo', 'cxReply', 'Ответить')}${act('thumbup', 'cxReact', 'Нравится', 'thumbup')}${act('more', 'cxMore', 'Ещё')}</div>`;
}

/** What holds for all messages of a chat while they are drawn. */
interface Now {
  /** The number of the last one that somebody else has read. */
  read: number;
  /** What is searched for. */
  found: RegExp | undefined;
}

function messageHTML(chat: Chat, said: ChatMessage, before: ChatMessage | undefined, { read, found }: Now): Markup {
  const { id, a, at, t, att, re, edited } = said;
  const who = cxPerson(a);
  const me = a === ME.id;
  const given = reactions(said);
  // A finger has no buttons that appear: the message itself opens what can be done with it.
  const use = mobileOn() ? { a: 'cxMore', id } : undefined;
  return message({
    id,
    use,
    me,
    who: who.name,
    org: who.org,
    follows: before?.a === a && !before.sys && at - before.at < AT_ONCE,
    re: answered(chat, re),
    text: t && cxText(t),
    more: [
      isTranslated(chat, said) && html`<p class="translated">${ic('language', 14)}<span>${said.tr}</span></p>`,
      att && attachment(said, att),
    ],
    tone: found && says(said, found) ? 'warn' : undefined,
    at: html`<span title="${timeOf(at)}">${cxTime(at)}</span>`,
    edited,
    read: me ? numberOf(id) <= read : undefined,
    // What lies over the message comes first: were it turned into reactions, the browser would lose the reader's place.
    below: [!use && acts(chat, said), given.length > 0 && html`<div class="reactions">${given}</div>`],
  });
}

/** The messages of a chat, of which only those in sight are drawn. */
export function talk(chat: Chat): Body<ChatMessage> {
  const { msgs } = chat;
  const now = { read: readByOthers(chat), found: wanted() };
  return longTalk(msgs, (said, at) => {
    const day = cxDay(said.at);
    const before = msgs[at - 1];
    const isNewDay = !before || cxDay(before.at) !== day;
    const line = said.sys ? between(said.t) : messageHTML(chat, said, isNewDay ? undefined : before, now);
    return isNewDay ? html`<div class="day">${between(day)}${line}</div>` : line;
  });
}

/** Who is writing an answer now. */
export function typingRow(chat: Chat): Markup | undefined {
  const who = typingIn(chat);
  return who ? writing(avs([cxPerson(who).name], 32)) : undefined;
}
