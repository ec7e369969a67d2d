/*
 * Forwards a message of the open chat in two steps: the first click opens a list of chats to
 * choose from, the second posts a copy in the chosen one. Both steps take their chats from
 * `targets`, which the message menu also asks before it offers the action at all.
 */
import { type Chat, type ChatMessage, ME } from '#data';
import { closeModal, html, item, openModal, toast } from '#kit';
import { maySend } from '../attachments/papers.ts';
import { addMessage, chatById } from '../chats.ts';
import { cxMine, mayWrite } from '../mine.ts';
import { openChat } from '../open.ts';
import { cxOrg, cxPerson } from '../people.ts';
import { cxAv } from '../screen/avatar.ts';
import { cxPrev, cxTitle } from '../words.ts';
import { onMessage } from './on-message.ts';

/** The other chats to which the user may forward a message. */
export const targets = ({ chat, att }: ChatMessage): Chat[] =>
  cxMine().filter((one) => one.id !== chat && mayWrite(one) && maySend(one, att));

onMessage('cxFwd', (message) =>
  openModal({
    title: 'Переслать сообщение',
    sub: cxPrev(message, 80),
    size: 'sm',
    body: targets(message).map((chat) => {
      const title = cxTitle(chat);
      return item(
        html`${cxAv(chat, 30)}<div><b>${title}</b>${chat.kind === 'ext' && html`<small>внешний чат: ${cxOrg(chat)}</small>`}</div>`,
        { a: 'cxFwdTo', id: message.id, to: chat.id },
      );
    }),
  }),
);

onMessage('cxFwdTo', (message, _, { dataset: { to } }) => {
  closeModal();
  // The chats are worked out anew, since rights or the attached record may have changed while the
  // dialog stood open. One that has dropped out gets nothing.
  const target = targets(message).find(({ id }) => id === to);
  if (!target) return;
  const { a, t, att } = message;
  addMessage(target, { a: ME.id, t: `Переслано от ${cxPerson(a).name}: ${t}`, att });
  toast(`Переслано в «${cxTitle(target)}»`, 'ok', {
    label: 'Открыть',
    // Looked up at the click, which may come well after the forwarding.
    fn: () => openChat(chatById(to)!),
  });
});
