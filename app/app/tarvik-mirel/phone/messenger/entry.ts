import { html, type Markup } from '#kit';
import { cxTotal } from '#messenger/chat/mine.ts';
import { PER } from '#records';
import { mRow } from '../shell/parts.ts';
import { toScreen } from '../shell/screens.ts';

/** Leads to the chats from where somebody looks for what is their own. */
export function cxRowM(): Markup | undefined {
  const use = toScreen('mc_list');
  const unread = use && cxTotal();
  return (
    use &&
    mRow({
      icon: 'msg',
      title: 'Сообщения',
      sub: PER()?.ext ? 'Чат с менеджерами Tarvik Group' : 'Команда, клиенты, поставщики',
      right: !!unread && html`<span class="cnt">${unread}</span>`,
      use,
    })
  );
}
