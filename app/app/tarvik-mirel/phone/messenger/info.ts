/*
 * Shows the details of one chat. Both render and mount find it through chatOf, which also makes a
 * given id the current chat; the files wait for mount, as drawRuns needs the #chatFiles element in
 * place.
 */
import { $, html } from '#kit';
import { chatInfo, files } from '#messenger/chat/screen/info.ts';
import { drawRuns } from '#records';
import { mNav } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';
import { chatOf } from './chat.ts';

MS.mc_info = {
  title: 'О чате',
  desc: 'Участники, файлы и документы чата, уведомления, закрепление и автоперевод.',
  hints: ['Участники', 'Файлы и документы', 'Уведомления'],
  mod: 'chat',
  render(p) {
    const chat = chatOf(p);
    return html`${mNav('О чате')}${chat && html`<div class="m-chat">${chatInfo(chat).body}</div>`}`;
  },
  mount(body, p) {
    const chat = chatOf(p);
    if (chat) drawRuns($('#chatFiles', body)!, files(chat));
  },
};
