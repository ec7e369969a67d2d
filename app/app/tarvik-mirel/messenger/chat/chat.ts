/*
 * Registers the chat module with the shell. The opening of chats and their state are imported
 * directly, whereas dialogs, screen, answers and commands are passed to late as functions that
 * import them. The screen's two functions come from what late returns, and render and mount call
 * them only when the shell asks.
 */
import { late } from '#kit';
import { mod } from '#shell';
import { cxTotal } from './mine.ts';
import './open.ts';
import './state.ts';

late(() => import('./dialogs/add-member.ts'));
late(() => import('./dialogs/call.ts'));
late(() => import('./dialogs/new-chat.ts'));
const { chatScreen, mountChat } = late(() => import('./screen/screen.ts'));

late(() => import('./answers.ts'));
late(() => import('./commands.ts'));

mod({
  id: 'chat',
  name: 'Сообщения',
  icon: 'msg',
  perm: null,
  catalog: ['Люди', 'Tarvik Connect: чаты с командой, клиентами и поставщиками, каналы и звонки'],
  source: 'Документы и почта',
  kw: 'чат мессенджер сообщения переписка клиенты поставщики каналы звонки tarvik connect',
  help: 'Tarvik Connect: переписка с командой, клиентами и поставщиками. Внешние участники видят только свой чат. В сообщения можно вложить заказ или счёт, ответить на конкретное сообщение, поставить задачу, перевести переписку и попросить Mirel подвести итог.',
  badge: cxTotal,
  badgeTone: 'acc',
  render: () => chatScreen(),
  mount: (view) => mountChat(view),
});
