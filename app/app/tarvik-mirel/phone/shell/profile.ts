import type { Person } from '#data';
import { av, html, type KeyFigure, type Markup, type Piece } from '#kit';
import { cxTotal } from '#messenger/chat/mine.ts';
import { PER } from '#records';
import { mFigures, mRow, mSec } from './parts.ts';
import { toScreen } from './screens.ts';

/** Leads to the chats from where somebody looks for what is their own. */
function cxRowM(): Markup | undefined {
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

/** How a profile begins: with the way to one's chats, whose it is and leads to their settings, and a few figures of what they do. */
export const mProfile = ({ name }: Person, about: Piece, figures?: readonly KeyFigure[] | false): Markup =>
  html`${mSec(null, [cxRowM(), mRow({ lead: av(name, 48), title: name, sub: about, use: toScreen('settings'), cls: 'm-me' })])}
    ${figures && mFigures(figures)}`;
