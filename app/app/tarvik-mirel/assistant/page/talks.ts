import { CONVS, ME, type MirelTalk } from '#data';
import { type ChatMessage, late, S, today0 } from '#kit';
import { demoValue, freshId, XS } from '#records';
import { type Chat, clearChat, messagesOf, resay } from '#shell';
import type { KeptMessage } from './kept-message.ts';

const { aiAnswer } = late(() => import('../answers/answer.ts'));
const { recalled, toKeep } = late(() => import('./kept-message.ts'));

/** So many conversations of each user are kept. */
const MOST = 50;

/** What each user has talked about, by the ids of the conversations, the newest last. */
const kept = demoValue<Record<string, Record<string, { at: number; said: KeptMessage[] }>>>('talks', {});

/** Whose conversations these are. Somebody else may not know what was said in them. */
let user = '';

/** Those that aren't in the demo data, the newest first. */
let begun: MirelTalk[] = [];

/** What was said in those that have been open or are kept, by their ids. */
const messages = new Map<string, ChatMessage[]>();

/** Takes up what is kept for the present user, also from another window. */
function takeUp(): void {
  const now = [XS.persona?.id ?? 'owner', XS.asRole ?? '', ME.id].join(' ');
  if (now !== user) forgetTalks();
  user = now;
  for (const [id, { at, said }] of Object.entries(kept.get()[user] ?? {})) {
    if (messages.has(id)) continue;
    messages.set(id, said.map(recalled));
    if (!CONVS.some((talk) => talk.id === id)) begun.unshift({ id, title: '', at: new Date(at) });
  }
}

const isEmpty = ({ id }: MirelTalk): boolean => !messages.get(id)?.length;

/** The conversation that is open. Whoever clears it has begun another one. */
export function currentTalk(chat: Chat = 'aimsgs'): MirelTalk {
  takeUp();
  const said = messagesOf(chat);
  const known = [...begun, ...CONVS].find(({ id }) => messages.get(id) === said);
  // One in which nothing was said yet begins whenever somebody says something.
  if (known && isEmpty(known)) known.at = today0();
  if (known) return known;
  const talk = { id: freshId('t'), title: 'Новый чат', at: today0() };
  messages.set(talk.id, said);
  begun = [talk, ...begun.filter((one) => !isEmpty(one))];
  return talk;
}

/** Keeps what has been said in a conversation. Returns the way to do so again, whoever is there by then. */
export function keepTalk(chat: Chat): () => void {
  const { id, at } = currentTalk(chat);
  const [owner, all] = [user, messagesOf(chat)];
  const keep = () => {
    const said = all.filter(({ busy }) => !busy).map(toKeep);
    const talks = { ...kept.get()[owner], [id]: { at: at.getTime(), said } };
    kept.set({ ...kept.get(), [owner]: Object.fromEntries(Object.entries(talks).slice(-MOST)) });
  };
  keep();
  return keep;
}

export const isSaved = (talk: MirelTalk): boolean => CONVS.includes(talk);

/** A conversation is called after its first question. */
export const titleOf = ({ id, title }: MirelTalk): string => messages.get(id)?.[0]?.text ?? title;

/** All conversations, the newest first. */
export function allTalks(): MirelTalk[] {
  const open = currentTalk();
  const own = begun.filter((talk) => talk === open || !isEmpty(talk));
  return [...own, ...CONVS].sort((a, b) => b.at.getTime() - a.at.getTime());
}

/** Looks up what has been said about a question. */
function recall(question: string): ChatMessage[] {
  const answer: ChatMessage = {};
  aiAnswer(question).then((known) => resay('aimsgs', Object.assign(answer, known)));
  return [{ me: true, text: question }, answer];
}

/** Goes on with a conversation. One from the dock leaves that. */
export function reopen(talk: MirelTalk): void {
  if (talk === currentTalk()) return;
  clearChat('aimsgs');
  if (messages.get(talk.id) === S.copMsgs) clearChat('copchat');
  S.aiMsgs = messages.get(talk.id) ?? recall(talk.title);
  messages.set(talk.id, S.aiMsgs);
}

export function forgetTalks(): void {
  begun = [];
  messages.clear();
}
