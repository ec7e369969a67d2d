import { ANY_REPLY, type Chat, type ChatMessage, CX_REPLIES, ME, PEOPLE, type Reply } from '#data';
import { pick, S, toast } from '#kit';
import { xRedraw } from '#records';
import { addMessage, chatById, messageById } from '../chats.ts';
import { cxMarkRead, marksIn } from '../marks.ts';
import { cxMine } from '../mine.ts';
import { openChat, talkView } from '../open.ts';
import { cxIsExt, cxPerson } from '../people.ts';

/** An answer that is on its way. Whoever is to give it may take over the page meanwhile, and then speaks for themselves. */
interface Coming {
  chat: string;
  /** The id of the message that is answered, and of who answers it. */
  to: string;
  who: string;
  isWriting?: boolean;
}

const coming = new Set<Coming>();

/** The id of who is writing in a chat now. */
export const typingIn = (chat: Chat): string | undefined =>
  [...coming].findLast((reply) => reply.chat === chat.id && reply.isWriting && reply.who !== ME.id)?.who;

const isThere = (id: string): boolean => cxIsExt(id) || PEOPLE.some((one) => one.id === id);

/** Who answers the user in a chat, if anybody does. */
function answerer({ id, kind, members = [] }: Chat): string | undefined {
  if (kind === 'channel' || kind === 'doc') return;
  // In an outside chat, it is the other company that answers.
  const isOther = (one: string) => one !== ME.id && (kind !== 'ext' || cxIsExt(one) !== cxIsExt(ME.id));
  const others = members.filter((one) => isOther(one) && isThere(one));
  const ready = others.find((one) => CX_REPLIES[id]?.[one]);
  return ready ?? (kind === 'group' ? pick(others) : undefined);
}

/** Whether there still is something to answer, and somebody else who does. */
const isDue = (reply: Coming): boolean =>
  coming.has(reply) && reply.who !== ME.id && !!messageById(reply.chat, reply.to);

/** Lets the other side read a message of the user's, and answer it. */
export function cxAuto({ id: to, chat }: ChatMessage): void {
  const who = answerer(chatById(chat)!);
  if (!who) return;
  const reply: Coming = { chat, to, who };
  coming.add(reply);
  setTimeout(() => {
    if (isDue(reply)) cxMarkRead(chatById(chat)!, who);
  }, 900);
  setTimeout(() => {
    reply.isWriting = true;
    xRedraw();
  }, 1500);
  setTimeout(() => {
    const said = arrive(reply);
    if (said) announce(said);
  }, 3400);
}

/** Puts an answer into its chat, once. */
function arrive(reply: Coming): ChatMessage | undefined {
  const answers = isDue(reply);
  coming.delete(reply);
  xRedraw();
  if (!answers) return;
  const { who, to } = reply;
  const chat = chatById(reply.chat)!;
  const [t, tr] = nextReply(chat, who);
  const said = addMessage(chat, { a: who, t, tr, re: to });
  cxMarkRead(chat, who);
  return said;
}

/** What somebody answers next, which isn't what they have just said. */
function nextReply({ id, msgs }: Chat, who: string): Reply {
  const replies = CX_REPLIES[id]?.[who] ?? ANY_REPLY;
  const before = msgs.findLast(({ a }) => a === who)?.t;
  const [next, other] = [0, 1].map((more) => replies[(msgs.length + more) % replies.length]);
  return next[0] === before ? other : next;
}

/** Tells the user of a message, if they take part in that chat and don't see it anyway. */
function announce({ chat: id, a, t }: ChatMessage): void {
  const chat = chatById(id)!;
  if (S.logged && cxMine().includes(chat) && !talkView(chat) && !marksIn(chat).mute)
    toast(`${cxPerson(a).name}: ${t}`, 'info', { label: 'Открыть', fn: () => openChat(chat) });
}

// Whoever closes the window finds the answers when they come back. Until then nothing is drawn, which would mark them as read.
addEventListener('beforeunload', () => {
  const { logged } = S;
  S.logged = false;
  coming.forEach(arrive);
  queueMicrotask(() => {
    S.logged = logged;
  });
});
