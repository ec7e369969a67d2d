/*
 * Builds the menu of a message and carries out most of its actions. `groups` decides what the user
 * may do, and `cxMore` shows it in a popover with the reactions above. Each entry carries the id
 * of its message, by which `onMessage` finds that message again in the open chat when the entry is
 * pressed. The handlers for reacting, pinning and deleting therefore ask for the right once more
 * before they change anything.
 */
import { type Chat, type ChatMessage, CX_REACT, ME } from '#data';
import { copyText, html, ibtn, type Markup, type MenuItem, menuHTML, openPop, S, toast } from '#kit';
import { can, guardChange, mayChange, PER, undoToast, xNew } from '#records';
import { changeChat, changeMessage, deleteMessage } from '../chats.ts';
import { isTranslated, mayWrite } from '../mine.ts';
import { cxOrg, cxPerson } from '../people.ts';
import { cxPrev, cxTitle } from '../words.ts';
import { newTask } from './commands.ts';
import { targets } from './forward.ts';
import { onMessage, turnOver } from './on-message.ts';

const isOwn = ({ a }: ChatMessage): boolean => a === ME.id;

/** Whether a request for support can be made of a message in a client's chat. The clients themselves do that in their cabinet. */
const isRequest = ({ kind, side }: Chat, message: ChatMessage): boolean =>
  kind === 'ext' && side === 'client' && !isOwn(message) && !PER()?.ext && can('ticket', 'create');

/** What can be done with a message, in groups. */
function groups(message: ChatMessage, chat: Chat): (MenuItem | false)[][] {
  const { id, t, tr } = message;
  const item = (a: string, icon: string, label: string, danger = false): MenuItem => ({
    label,
    icon,
    a,
    data: { id },
    danger,
  });
  // An entry that isn't allowed stands here as `false`, and a group may consist of nothing else;
  // `cxMore` sorts both out.
  return [
    [
      mayWrite(chat) && item('cxReply', 'undo', 'Ответить'),
      !!t && item('cxCopy', 'copy', 'Скопировать текст'),
      !!tr && item('cxTr', 'language', isTranslated(chat, message) ? 'Скрыть перевод' : 'Перевести'),
      targets(message).length > 0 && item('cxFwd', 'share', 'Переслать'),
      mayWrite(chat) && item('cxPinMsg', 'pin', chat.pinned === id ? 'Открепить' : 'Закрепить'),
    ],
    [
      can('task', 'create') && item('cxTask', 'listtodo', 'Поставить задачу'),
      isRequest(chat, message) && item('cxTicket', 'lifebuoy', 'Создать обращение'),
    ],
    [
      mayChange('chat') && isOwn(message) && !!t && item('cxEdit', 'edit', 'Изменить'),
      mayChange('chat') && isOwn(message) && item('cxDel', 'trash', 'Удалить', true),
    ],
  ];
}

const reactions = ({ id, react }: ChatMessage): Markup =>
  html`<div class="emoji">${CX_REACT.map(([icon, label]) =>
    ibtn(icon, { a: 'cxReact', id, v: icon }, label, {
      cls: 'ghost sm',
      pressed: !!react?.[icon]?.includes(ME.id),
    }),
  )}</div>`;

onMessage('cxMore', (message, chat, button) => {
  // Refused entries go first, then groups left empty, so that `i` counts only what is shown and a
  // separator stands before every group but the first. If the middle group is empty, the first and
  // the last are parted by one separator, not two.
  const items = groups(message, chat)
    .map((group) => group.filter((one) => one !== false))
    .filter(({ length }) => length)
    .flatMap((group, i): MenuItem[] => (i ? ['sep', ...group] : group));
  openPop(button, html`${mayChange('chat') && reactions(message)}${menuHTML(items)}`, { w: 230 });
});

onMessage('cxReact', (message, _, { dataset: { v = '' } }) => {
  if (!guardChange('chat')) return;
  const { react } = message;
  const who = react?.[v] ?? [];
  // `others` is shorter than `who` exactly if the user had already reacted so. From [x, me] it
  // stores [x], from [x] it stores [x, me]. The other reactions are copied along, as `react` is
  // replaced as a whole.
  const others = who.filter((id) => id !== ME.id);
  changeMessage(message, { react: { ...react, [v]: others.length < who.length ? others : [...who, ME.id] } });
});

onMessage('cxCopy', ({ t }) => copyText(t));

onMessage('cxTr', ({ id }) => turnOver(S.cx.turned, id));

onMessage('cxPinMsg', ({ id }, chat) => {
  if (!guardChange('chat')) return;
  // Read before the change, because the toast tells of what was there until now. A chat holds one
  // pinned id, so pinning another message replaces it.
  const isPinned = chat.pinned === id;
  changeChat(chat, { pinned: isPinned ? null : id });
  toast(isPinned ? 'Сообщение откреплено' : 'Сообщение закреплено для всех участников');
});

// A message that is only an attachment has an empty text; its preview then stands in the
// description.
onMessage('cxTask', (message, chat) =>
  newTask(
    cxPrev(message, 80),
    `Из чата «${cxTitle(chat)}», сообщение ${cxPerson(message.a).name}: ${message.t || cxPrev(message)}`,
  ),
);

onMessage('cxTicket', (message, chat) =>
  xNew('ticket', { subj: cxPrev(message, 80), cust: cxOrg(chat), ch: 'Приложение', text: message.t }),
);

// `deleteMessage` runs before the toast appears, since its result is what `undoToast` is given.
onMessage('cxDel', (message) => {
  if (isOwn(message) && guardChange('chat'))
    undoToast('Сообщение удалено у всех участников', deleteMessage(message), 'info');
});
