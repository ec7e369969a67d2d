/*
 * Shows the conversation of one ticket and sends answers from the phone. ticketOf finds the ticket
 * for the drawing, the footer and the sending alike, from the screen's parameter or else from
 * S.tkt, so an answer goes to the ticket in view. The footer's buttons lead to the two actions
 * below: one puts a suggested text into the field, the other adds the message and logs it.
 */
import type { Ticket } from '#data';
import { $, A, btn, composer, conversation, html, putText, S, takeMessage, toast } from '#kit';
import { suggestion } from '#modules/support/replies.ts';
import { addMessage, messagesHTML, openInInbox } from '#record-types/support/talk.ts';
import { can, guard, xLog, xSeen } from '#records';
import { goWith } from '../../records/go-with.ts';
import { mgo } from '../../shell/navigation.ts';
import { onPhone } from '../../shell/on-phone.ts';
import { mGone, mNav, mxNavBtns } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** The ticket that the screen is about, or the one whose conversation was opened last. */
const ticketOf = (p: string): Ticket | null => xSeen('ticket', p || S.tkt);

MS.ticket = {
  title: 'Обращение',
  desc: 'Переписка с клиентом. Кнопка Mirel предлагает готовый ответ.',
  hints: ['Ответ от Mirel', 'Отправка'],
  mod: 'support',
  render(p) {
    const r = ticketOf(p);
    if (!r) return html`${mNav('Обращение')}${mGone('ticket')}`;
    return html`${mNav(r.cust, mxNavBtns('ticket', r.id))}
      <div class="m-talk">${conversation(`talk-${r.id}`, messagesHTML(r, r.msgs, 'Ответил агент поддержки'))}</div>`;
  },
  foot(p) {
    const r = ticketOf(p);
    // Without the right to edit there is no field and no suggestion button, and the conversation
    // can just be read.
    if (!r || !can('ticket', 'edit', r)) return;
    return html`${btn('Ответ от Mirel', { cls: 'sm', icon: 'spark', a: 'mTktAi', data: { id: r.id } })}
      ${composer('mTktText', r.id, { send: 'mTktSend', label: 'Ответ', placeholder: 'Ответ клиенту' })}`;
  },
  mount: (_, id) => goWith('ticket', id),
};

// On the phone, opening a ticket in the inbox goes to this screen instead, by the ticket's id.
onPhone(openInInbox, (_, { id }) => mgo('ticket', id));

A.mTktAi = ({ dataset: { id } }) => {
  const r = xSeen('ticket', id);
  // The text lands in the field and isn't sent, so the user can still change it. The selector must
  // match the name given to composer in foot.
  if (r) putText($<HTMLTextAreaElement>('#mTktText')!, suggestion(r));
};

A.mTktSend = (button) => {
  const { text } = takeMessage(button);
  const r = ticketOf(S.m.p);
  // Empty text stops here before guard is asked. The right is checked at the press as well, not
  // just when the footer was drawn.
  if (!text || !r || !guard('ticket', 'edit', r)) return;
  addMessage(r, 'me', text);
  xLog('ticket', r.id, { k: 'act', text: 'Ответ клиенту с телефона' });
  toast('Ответ отправлен клиенту');
};
