/*
 * Draws the chat tab as a list of talks, the open conversation and the context pane, and handles
 * its buttons. Handlers that change the search or the talk call refresh afterwards, and chat
 * builds the view from that state. A question goes from aiSend to chatSend under the name
 * 'aimsgs', the same name by which say and clearChat know this conversation.
 */
import { ME } from '#data';
import {
  $,
  A,
  btn,
  choice,
  composer,
  conversation,
  copyText,
  eachUser,
  empty,
  findHTML,
  firstName,
  fmtD,
  html,
  ibtn,
  listDetail,
  type Markup,
  nameHTML,
  type Pane,
  S,
  takeMessage,
  toast,
} from '#kit';
import { answerMode, chatSend, clearChat, mayAsk, msgHTML, refresh, say } from '#shell';
import { isClosed } from '../answers/topics.ts';
import { lmPlain } from '../chat/plain.ts';
import { heardSources } from '../context/sources.ts';
import { contextPane } from './context.ts';
import { allTalks, currentTalk, isSaved, reopen, titleOf } from './talks.ts';

/** What is looked for among the conversations, as typed. */
let query: string;
eachUser(() => {
  query = '';
});

/** Which sources the user has left on, of those that are open. */
function connected(): string {
  // The names are joined by Russian rules: A, B and C become "A, B и C".
  const names = heardSources().map(({ from }) => from);
  return names.length
    ? `Подключены данные из ${new Intl.ListFormat('ru').format(names)}.`
    : 'Источники данных отключены.';
}

const QUESTIONS = [
  ['Сводка дня', 'Что важного сегодня?'],
  ['Почему упала маржа?', 'Почему упала маржа Tarvik Logistics?'],
  ['Состояние серверов', 'Состояние серверов'],
];

/**
 * A suggested question is dropped when isClosed says so, so the greeting may have fewer than three
 * buttons, or none.
 */
const greeting = (): Markup =>
  msgHTML({
    html: html`<p>Готов помочь, ${firstName(ME.name)}. ${connected()}</p>
      <p>Могу ответить на вопрос, построить график, подготовить документ или выполнить действие в любой системе.</p>`,
    acts: QUESTIONS.flatMap(([label, question]) => (isClosed(question) ? [] : [[label, `ask:${question}`]])),
  });

function talksPane(open: string): Pane {
  const wanted = query.trim().toLowerCase();
  // A blank search keeps every talk, since each title includes the empty string; the number found
  // is passed on only while something is looked for.
  const found = allTalks().filter((talk) => titleOf(talk).toLowerCase().includes(wanted));
  const lines = found.map((talk) =>
    choice(nameHTML(titleOf(talk), fmtD(talk.at, { rel: true })), { a: 'aiConv', id: talk.id }, talk.id === open),
  );
  return {
    title: 'Чаты',
    head: html`${btn('Новый чат', { icon: 'plus', cls: 'pri', a: 'aiNew', attrs: html`style="flex:1 0 auto"` })}
      ${findHTML(query, 'Поиск по чатам', { in: 'aiFind' }, 'Поиск по чатам', wanted ? found.length : undefined)}`,
    body: lines.length ? lines : empty('search', 'Ничего не найдено'),
  };
}

export function chat(): Markup {
  const talk = currentTalk();
  return listDetail('aichat', {
    list: talksPane(talk.id),
    filter: query,
    open: talk.id,
    detail: {
      title: 'Переписка',
      head: html`<h3 class="grow cut">${titleOf(talk)}</h3>${S.aiMsgs.length > 0 && ibtn('copy', 'aiShare', 'Скопировать переписку')}`,
      body: conversation('aimsgs', [!isSaved(talk) && greeting(), S.aiMsgs.map(msgHTML)]),
      foot: composer('aiin', 'mirel', {
        send: 'aiSend',
        placeholder: 'Например: сравни маржу бизнесов и предложи, где сократить расходы',
        tools: html`${ibtn('clip', 'attachFile', 'Прикрепить')}${ibtn('mic', 'voiceIn', 'Голос')}`,
        after: answerMode.now?.(),
      }),
    },
    side: contextPane(),
  });
}

// The first question gives a conversation its name.
say.wrap((inner) => (where, said) => {
  inner(where, said);
  // Read after inner has run, so a length of 1 means that the first message is already in; later
  // messages skip this refresh.
  if (where === 'aimsgs' && S.aiMsgs.length === 1) refresh();
});

A.aiSend = (el) => {
  if (mayAsk()) chatSend.now?.('aimsgs', takeMessage(el).text);
};

A.aiNew = () => {
  clearChat('aimsgs');
  query = '';
  refresh();
  // Looked up after refresh, so that the focus goes to the field that is on the page by then.
  $('#aiin')?.focus();
  toast('Новый чат', 'info');
};

A.aiConv = ({ dataset: { id } }) => {
  const talk = allTalks().find((one) => one.id === id);
  if (!talk) return;
  reopen(talk);
  refresh();
};

A.aiFind = ({ value }: HTMLInputElement) => {
  query = value;
  refresh();
};

A.aiShare = () => {
  // A message with text is the user's own; the others have only their html, which lmPlain turns
  // into text.
  const text = S.aiMsgs.map(({ text, html }) => (text ? `Вы: ${text}` : `Mirel: ${lmPlain(html)}`)).join('\n\n');
  copyText(text, 'Переписка скопирована');
};
