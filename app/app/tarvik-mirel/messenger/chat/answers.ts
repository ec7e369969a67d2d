/*
 * Lets the assistant answer questions about the user's chats. Loading it registers topics, a line
 * of context and suggested questions. The answers read cxMine() when they are asked for, so they
 * tell of the chats as they stand then. Questions about one person, company or group find their
 * chat through named, while questions about many chats filter them and hand them to tell. Every
 * answer comes with an action that opens the messages.
 */
import '#assistant/answers/topic-order.ts';
import { type Answer, addGeneralTopics, addTopics } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, MOST } from '#assistant/wording/parts.ts';
import { finder, nameIn } from '#assistant/wording/words.ts';
import { type Chat, ME, PEOPLE } from '#data';
import { html, last, type Markup, textLink } from '#kit';
import { PER } from '#records';
import { COP_SUGG, chatLink, MODS } from '#shell';
import { cxMine, cxUnread } from './mine.ts';
import { cxIsExt } from './people.ts';
import { cxPrev, cxTitle } from './words.ts';

/** A chat, and what was said there last. */
function line(chat: Chat): Markup {
  const latest = last(chat.msgs);
  // In a chat without messages latest is undefined, so this is false and no note is added.
  const own = latest?.a === ME.id && ' (последнее сообщение — ваше)';
  return html`<b>${textLink(cxTitle(chat), chatLink(chat.id))}</b>${own}: ${cxPrev(latest, 110)}`;
}

const OPEN = ['Открыть сообщения', 'go:chat'] as const;

/** Names chats, or says that there are none. */
const tell = (chats: readonly Chat[], title: string, none: string): Answer => ({
  html: chats.length ? html`<p>${title}:</p>${listFirst(chats, line)}` : html`<p>${none}.</p>`,
  acts: [OPEN],
});

/**
 * Without a side, this takes in all unread chats, those among colleagues too.
 */
const unread = (side?: Chat['side']): Chat[] =>
  cxMine().filter((chat) => (!side || chat.side === side) && cxUnread(chat) > 0);

/** Whether somebody outside, or the other one of two people, has had the last word. */
function waits({ kind, msgs }: Chat): boolean {
  // Notes such as the one that a call leaves are passed over, so a client's question still waits
  // after a call. In a chat with another company it is the side that counts: once a colleague has
  // replied, the chat no longer waits for the user. Group chats and channels never wait.
  const said = msgs.findLast(({ sys }) => !sys);
  return !!said && said.a !== ME.id && (kind === 'dm' || (kind === 'ext' && cxIsExt(said.a) !== cxIsExt(ME.id)));
}

/** Groups and channels are often called like departments. */
const isOfGroups = finder('чат. чата. чате. групп канал');

/** The colleague or the other company that a question names, or a chat by its own name. */
function named(question: string): { id: string; name: string } | undefined {
  // Chats of two are left out, since PEOPLE already holds the names to look for. Groups and
  // channels join only when the question has a word for them, so that a department's name alone
  // doesn't lead to a group.
  const chats = cxMine().filter(({ kind }) => kind === 'ext' || (kind !== 'dm' && isOfGroups(question)));
  const all = [...PEOPLE, ...chats.map((chat) => ({ id: chat.id, name: cxTitle(chat) }))];
  const names = all.map((one) => one.name);
  const found = nameIn(question, names);
  // Of entries with the same name, the first that chatLink gives a link for is taken, and people
  // stand before chats. When no name was found, nothing matches and the result is undefined.
  return all.find(({ id, name }) => name === found && chatLink(id));
}

const leadTo = (id: string, name: string): Answer => ({
  html: html`<p>Откройте чат: <b>${textLink(name, chatLink(id))}</b>.</p>`,
  acts: [OPEN],
});

/** Leads to the chat with whom a question names. */
function write(question: string): Answer | undefined {
  const to = named(question);
  return to && leadTo(to.id, to.name);
}

/** Tells what was said last in the chat that a question names. */
function read(question: string): Answer | undefined {
  const by = named(question);
  if (!by) return;
  // The id from named belongs either to a chat or to a person. A person's id matches no chat
  // directly, so it is looked up among the members of the chats of two. Where there is no such
  // chat yet, or nothing was said in it, the answer only links to it.
  const chat = cxMine().find(({ id, kind, members }) => id === by.id || (kind === 'dm' && members?.includes(by.id)));
  return chat?.msgs.length ? { html: html`<p>${line(chat)}</p>`, acts: [OPEN] } : leadTo(by.id, by.name);
}

/** Partners write to those who look after them. */
function writeToUs(): Answer | undefined {
  const [chat] = cxMine();
  return chat && leadTo(chat.id, cxTitle(chat));
}

const WRITE = 'напиши написать связаться свяжи';
const WRITING = 'пишет пишут писал написал сообщени чат. чата. чате. чатах. чаты. переписк';

const OTHER_TEXTS = 'письм почт кп. предложен отчет счет текст стать пост. договор заявк';

/**
 * What two topics below share: they give the same advice and differ only in the words that call it
 * up.
 */
const howTo = {
  unless: OTHER_TEXTS,
  // Only for the holding's own people. Those of other companies have the topic that answers with
  // writeToUs.
  when: () => !PER()?.ext,
  module: 'chat',
  answer: (): Answer => ({
    html: html`<p>Нажмите «Написать» в карточке сотрудника или «Новый чат» в сообщениях.</p>`,
    acts: [OPEN],
  }),
} as const;

const ofChats = { module: 'chat', unless: 'бот поддержк обращени заявк задач sla' } as const;

addTopics(
  {
    words: `${WRITE} позвон задать отправить`,
    also: 'менеджер поддержк вопрос сообщени чат.',
    when: () => !!PER()?.ext,
    module: 'chat',
    answer: writeToUs,
  },
  {
    words: `${WRITE} отправь отправить ответь ответить`,
    unless: OTHER_TEXTS,
    module: 'chat',
    ofOne: true,
    answer: write,
  },
  { ...howTo, words: WRITE, also: 'коллег сотрудник клиенту поставщику' },
  { ...howTo, words: `${WRITE} создать создай отправь отправить`, also: 'сообщени чат. группу.' },
  {
    words: 'мессенджер connect',
    module: 'chat',
    answer: () => ({ html: html`<p>${MODS.chat!.help}</p>`, acts: [OPEN] }),
  },
  { words: `${WRITING} говорят`, module: 'chat', ofOne: true, answer: read },
  {
    ...ofChats,
    words: 'ответа ответи',
    also: 'ждет ждут кому',
    // These chats are picked by who spoke last and not by what is unread: one that the user has
    // read but not answered is still listed.
    answer: () => tell(cxMine().filter(waits), 'Ждут вашего ответа', 'Вашего ответа никто не ждёт'),
  },
  {
    ...ofChats,
    words: `${WRITING} вопрос`,
    also: 'клиент покупател',
    answer: () => tell(unread('client'), 'Клиенты пишут', 'Новых сообщений от клиентов нет'),
  },
  {
    ...ofChats,
    words: `${WRITING} вопрос`,
    also: 'поставщик',
    answer: () => tell(unread('supplier'), 'Поставщики пишут', 'Новых сообщений от поставщиков нет'),
  },
);

// People also write reviews, and machines send messages.
addGeneralTopics({
  words: WRITING,
  unless: 'бот отзыв',
  module: 'chat',
  answer: () => tell(unread(), 'Непрочитанные', 'Новых сообщений нет'),
});

addContext({
  modules: ['chat'],
  text() {
    // Only the first MOST chats are told, which keeps the text short. With nothing unread it is
    // undefined instead of a heading with nothing after it.
    const told = unread()
      .slice(0, MOST)
      .map((chat) => `${cxTitle(chat)} (${cxUnread(chat)}) «${cxPrev(last(chat.msgs), 90)}»`);
    return told.length ? `Непрочитанные чаты Tarvik Connect: ${told.join('; ')}` : undefined;
  },
});

COP_SUGG.chat = ['Кратко: что пишут клиенты сегодня?', 'Кто ждёт моего ответа?', 'Есть ли вопросы от поставщиков?'];
