import { CONVS, type Talk } from '#data';
import { type ChatMessage, late, S, today0 } from '#kit';
import { freshId } from '#records';
import { clearChat, resay } from '#shell';

const { aiAnswer } = late(() => import('../answers/answer.ts'));

/** The conversations of this run, the newest first. */
let begun: Talk[] = [];

/** What was said in those that have been open, by their ids. */
const messages = new Map<string, ChatMessage[]>();

const isEmpty = ({ id }: Talk): boolean => !messages.get(id)?.length;

/** The conversation that is open. Whoever clears it has begun another one. */
export function openTalk(): Talk {
  const known = [...begun, ...CONVS].find(({ id }) => messages.get(id) === S.aiMsgs);
  if (known) return known;
  const talk = { id: freshId('t'), title: 'Новый чат', at: today0() };
  messages.set(talk.id, S.aiMsgs);
  begun = [talk, ...begun.filter((one) => !isEmpty(one))];
  return talk;
}

export const isSaved = (talk: Talk): boolean => CONVS.includes(talk);

/** A conversation is called after its first question. */
export const titleOf = ({ id, title }: Talk): string => messages.get(id)?.[0]?.text ?? title;

/** All conversations, the newest first. */
export function allTalks(): Talk[] {
  const open = openTalk();
  return [...begun.filter((talk) => talk === open || !isEmpty(talk)), ...CONVS];
}

/** Looks up what has been said about a question. */
function recall(question: string): ChatMessage[] {
  const answer: ChatMessage = {};
  aiAnswer(question).then((known) => resay('aimsgs', Object.assign(answer, known)));
  return [{ me: true, text: question }, answer];
}

/** Goes on with a conversation. */
export function reopen(talk: Talk): void {
  if (talk === openTalk()) return;
  clearChat('aimsgs');
  S.aiMsgs = messages.get(talk.id) ?? recall(talk.title);
  messages.set(talk.id, S.aiMsgs);
}

/** Forgets what has been said, as another role may not know it. */
export function forgetTalks(): void {
  begun = [];
  messages.clear();
}
