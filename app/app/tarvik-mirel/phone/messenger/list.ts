/*
 * Puts the messenger's chat list on the phone: chatList takes a function that wraps each line as
 * an item, and render only arranges the search, filters and lines it returns, with its add button
 * in the header.
 */
import { html, item } from '#kit';
import { chatList } from '#messenger/chat/screen/list.ts';
import { mNav, mSec } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

MS.mc_list = {
  title: 'Сообщения',
  desc: 'Tarvik Connect на телефоне: переписка с командой, клиентами и поставщиками, каналы холдинга. Внешние участники видят только свой чат.',
  hints: ['Фильтры: клиенты, поставщики, каналы', 'Поиск по сообщениям', 'Новый чат или группа'],
  mod: 'chat',
  render() {
    const { find, add, filters, lines } = chatList((inside, use) => item(inside, use));
    return html`${mNav('Сообщения', add)}${find}${filters}
      <div class="m-chat">${mSec(null, lines)}</div>`;
  },
};
