import {
  $,
  btn,
  type ChatMessage,
  element,
  html,
  logoSVG,
  type Markup,
  message,
  open,
  patch,
  patchItems,
  S,
  slot,
} from '#kit';

/** The conversations with the assistant, by their ids on the page: in its dock, in its module and on the phone. */
export const CHATS = { copchat: 'copMsgs', aimsgs: 'aiMsgs', mchat: 'mMsgs' } as const;

export type Chat = keyof typeof CHATS;

/** Asks the assistant in one of its conversations. */
export const chatSend = slot<(chat: Chat, question: string) => void>();

/** Whether the assistant can hear a question now. It says so when it can't. */
export const mayAsk = open((): boolean => true);

/** An answer, and the buttons below it. */
const parts = ({ html: answer, acts }: ChatMessage): Markup[] => [
  ...(Array.isArray(answer) ? (answer as Markup[]) : [html`${answer}`]),
  ...(acts?.length
    ? [html`<div class="row">${acts.map(([label, v]) => btn(label, { cls: 'sm', a: 'aiAct', data: { v } }))}</div>`]
    : []),
];

/** One message of a conversation with the assistant. */
export const msgHTML = (said: ChatMessage): Markup =>
  said.me
    ? message({ me: true, text: said.text })
    : html`<div class="msg"><i class="mark">${logoSVG(14)}</i><div class="answer"${said.busy && html` aria-busy="true"`}>${parts(said)}</div></div>`;

export const messagesOf = (chat: Chat): ChatMessage[] => S[CHATS[chat]];

/** Adds a message to a conversation. */
export const say = open((chat: Chat, said: ChatMessage): void => {
  messagesOf(chat).push(said);
  $(`#${chat}`)?.append(element(msgHTML(said)));
});

/** Takes back the answer that an element stands in, with its question. */
export function takeBack(chat: Chat, el: Element): void {
  const messages = messagesOf(chat);
  const rows = [...($(`#${chat}`)?.children ?? [])];
  const at = rows.findIndex((row) => row.contains(el));
  if (at < 0) return;
  // The greeting stands above the messages.
  messages.splice(at - 1 - (rows.length - messages.length), 2);
  for (const row of rows.slice(at - 1, at + 1)) row.remove();
}

/** Shows what has changed in an answer, unless its conversation has begun anew since. */
export function resay(chat: Chat, said: ChatMessage): void {
  const messages = messagesOf(chat);
  const at = messages.indexOf(said);
  // The greeting stands above the messages.
  const row = at < 0 ? undefined : [...($(`#${chat}`)?.children ?? [])].at(at - messages.length);
  if (!row) return;
  const el = $('.answer', row)!;
  el.ariaBusy = said.busy ? 'true' : null;
  // A long answer changes only where it grows.
  if (Array.isArray(said.html)) patchItems(el, parts(said));
  else patch(el, html`${parts(said)}`);
}

/** Leads whoever has pressed a button of a conversation back to where its messages are written. */
export const writeOn = (chat: Chat): void => $(`:is(#dock, .pane):has(#${chat}) .composer textarea`)?.focus();

/** Begins a conversation anew. */
export const clearChat = open((chat: Chat): void => {
  const rows = [...($(`#${chat}`)?.children ?? [])];
  for (const row of rows.slice(rows.length - messagesOf(chat).length)) row.remove();
  S[CHATS[chat]] = [];
});
