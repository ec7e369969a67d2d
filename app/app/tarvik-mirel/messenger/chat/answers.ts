import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, MOST } from '#assistant/wording/parts.ts';
import { finder, nameIn } from '#assistant/wording/words.ts';
import { type Chat, ME, PEOPLE } from '#data';
import { html, last, type Markup, textLink } from '#kit';
import { COP_SUGG, chatLink } from '#shell';
import { cxMine, cxUnread } from './mine.ts';
import { cxIsExt } from './people.ts';
import { cxPrev, cxTitle } from './words.ts';

const lastOf = ({ msgs }: Chat, length: number): string => {
  const text = cxPrev(last(msgs));
  return text.length > length ? `${text.slice(0, length - 1).trimEnd()}…` : text;
};

const line = (chat: Chat): Markup => html`<b>${textLink(cxTitle(chat), chatLink(chat.id))}</b>: ${lastOf(chat, 110)}`;

const OPEN = ['Открыть сообщения', 'go:chat'] as const;

/** Names chats, or says that there are none. */
const tell = (chats: readonly Chat[], title: string, none: string): Answer => ({
  html: chats.length ? html`<p>${title}:</p>${listFirst(chats, line)}` : html`<p>${none}.</p>`,
  acts: [OPEN],
});

const unread = (side?: Chat['side']): Chat[] =>
  cxMine().filter((chat) => (!side || chat.side === side) && cxUnread(chat) > 0);

/** Whether somebody outside, or the other one of two people, has had the last word. */
function waits({ kind, msgs }: Chat): boolean {
  const said = msgs.findLast(({ sys }) => !sys);
  return !!said && said.a !== ME.id && (kind === 'dm' || (kind === 'ext' && cxIsExt(said.a) !== cxIsExt(ME.id)));
}

const isOfChats = finder('сообщени чат. коллег сотрудник');

/** Leads to the chat with the colleague whom a question names, or tells how to find one. */
function write(question: string): Answer | undefined {
  const name = nameIn(
    question,
    PEOPLE.map((person) => person.name),
  );
  const chat = chatLink(PEOPLE.find((person) => person.name === name)?.id ?? '');
  if (!chat && !isOfChats(question)) return;
  return {
    html: chat
      ? html`<p>Откройте чат: <b>${textLink(name, chat)}</b>.</p>`
      : html`<p>Нажмите «Написать» в карточке сотрудника или «Новый чат» в сообщениях.</p>`,
    acts: [OPEN],
  };
}

const WRITING = 'пишет пишут написал сообщени чат. чата. чате. чатах. чаты. переписк';

const ofChats = { module: 'chat', unless: 'бот поддержк обращени заявк sla сервер ошибк' } as const;

addTopics(
  {
    words: 'напиши написать отправь отправить',
    unless: 'письм почт кп. предложен отчет счет текст стать пост. клиент поддержк',
    module: 'chat',
    ofOne: true,
    answer: write,
  },
  {
    ...ofChats,
    words: 'ответа ответить',
    also: 'ждет ждут кому',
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
  { ...ofChats, words: WRITING, answer: () => tell(unread(), 'Непрочитанные', 'Новых сообщений нет') },
);

addContext({
  modules: ['chat'],
  text() {
    const told = unread()
      .slice(0, MOST)
      .map((chat) => `${cxTitle(chat)} (${cxUnread(chat)}) «${lastOf(chat, 90)}»`);
    return told.length ? `Непрочитанные чаты Tarvik Connect: ${told.join('; ')}` : undefined;
  },
});

COP_SUGG.chat = ['Кратко: что пишут клиенты сегодня?', 'Кто ждёт моего ответа?', 'Есть ли вопросы от поставщиков?'];
