/*
 * Draws one support ticket as a conversation pane and carries out what is done in it. The pane is
 * built from the ticket passed in, while the actions ask openTicket() again when they run, so they
 * work on the ticket that is open at that moment. Ready answers and the assistant's suggestion
 * only fill the text box; a message is added when tktSend runs. Status and assignee changes go
 * through xEnter.
 */
import { SUPPORT_AI, supportTeam, type Ticket, TKT_ST } from '#data';
import {
  $,
  A,
  av,
  between,
  btn,
  composer,
  conversation,
  fmtD,
  html,
  ibtn,
  labelOf,
  type Markup,
  named,
  type Pane,
  putText,
  sel,
  takeMessage,
  toast,
} from '#kit';
import { addMessage, messagesHTML } from '#record-types/support/talk.ts';
import { can, guard, xEnter } from '#records';
import { openTicket } from './chosen.ts';
import { REPLIES, suggestion } from './replies.ts';

/** Where answers are written. */
export const box = () => $<HTMLTextAreaElement>('#tktText');

/** Whether somebody writes an answer, or has been interrupted and may not know it yet. */
export const isWriting = (): boolean => document.activeElement!.matches('#tktText, .toast');

/** A channel as the place that an answer goes to. */
const into = (channel: string): string => (channel === 'Почта' ? 'Почту' : channel);

function head(r: Ticket): Markup {
  const [first, ...others] = supportTeam();
  // A Set keeps the order of insertion and drops repeats, so the assistant comes second and a
  // current assignee from the team is not listed twice. Adding r.who last keeps an assignee
  // selectable who is no longer in the team.
  const people = new Set([first, SUPPORT_AI, ...others, r.who]);
  const barred = !can('ticket', 'edit', r) && html` disabled`;
  return html`${named(av(r.cust, 36), r.subj, `${r.id}, ${r.cust}, ${r.ch}`)}
    <div class="row">${sel('tktStatus', TKT_ST, r.st, html`aria-label="Статус обращения" data-ch="tktStatus"${barred}`)}
    ${sel('tktWho', [...people], r.who, html`aria-label="Ответственный" data-ch="tktWho"${barred}`)}</div>`;
}

/**
 * The numbers in the titles follow the position in this row: the suggestion is 1 and reply i is i
 * + 2, so 2 to 4. The digit keys in keys.ts click the nth child of this row, so its order and its
 * place directly in the footer matter.
 */
const ready = (): Markup => html`<div class="row">
  ${btn('Ответ от Mirel', { cls: 'sm', icon: 'spark', a: 'tktSuggest', title: 'Ответ от Mirel (1)' })}
  ${REPLIES.map(([label], i) => btn(label, { cls: 'sm', a: 'tktMacro', data: { v: i }, title: `${label} (${i + 2})` }))}
</div>`;

/**
 * Without the right to edit, foot is false and there is no text box, which is why box() may find
 * nothing.
 */
export const conversationPane = (r: Ticket): Pane => ({
  title: 'Переписка',
  head: head(r),
  body: conversation(`talk-${r.id}`, [
    between(fmtD(r.at, { rel: true })),
    messagesHTML(r, r.msgs, 'Ответил агент поддержки', `Ответ отправлен в ${into(r.ch)}`),
  ]),
  foot:
    can('ticket', 'edit', r) &&
    html`${ready()}${composer('tktText', r.id, {
      send: 'tktSend',
      placeholder: `Ответ клиенту в ${into(r.ch)}`,
      long: true,
      tools: ibtn('clip', 'attachFile', 'Прикрепить файл'),
      tick: 'Внутренняя заметка',
      ticked: 'Заметка для коллег, клиент её не увидит',
    })}`,
});

A.tktStatus = ({ value }: HTMLSelectElement) =>
  xEnter('ticket', openTicket()!.id, { st: value }, () => `Статус обращения: ${labelOf(TKT_ST, value)}`);

A.tktWho = ({ value }: HTMLSelectElement) =>
  xEnter('ticket', openTicket()!.id, { who: value }, () => `Обращение передано: ${value}`);

A.tktSuggest = () => putText(box()!, suggestion(openTicket()!));

A.tktMacro = ({ dataset }) => putText(box()!, REPLIES[Number(dataset.v)][1]);

// An empty text stops here before anything is stored. The right is checked again on sending, as it
// may have changed since the pane was drawn.
A.tktSend = (button) => {
  const { text, ticked } = takeMessage(button);
  if (!text) return toast('Напишите ответ', 'warn');
  const r = openTicket()!;
  if (!guard('ticket', 'edit', r)) return;
  if (ticked) addMessage(r, 'me', text, 'note');
  else addMessage(r, 'me', text);
};
