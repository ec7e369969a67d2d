import { type DeskRequest, openReq } from '#data';
import { html, pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';
import { access } from './access.ts';
import { articles } from './articles.ts';
import { isOurs, queue } from './queue.ts';

mod({
  id: 'itdesk',
  name: 'IT-служба',
  icon: 'cpu',
  kw: 'it служба поддержка оборудование ноутбуки лицензии подписки доступы база знаний',
  help: 'IT-служба холдинга: заявки сотрудников, учёт оборудования с выдачей под подпись, лицензии и подписки с контролем экономии, доступы по ролям, база знаний.',
  badge: () => xRows('req').filter((r: DeskRequest) => isOurs(r) && openReq(r)).length,
  head: () =>
    pageHead(
      'IT-служба',
      'Заявки сотрудников, оборудование, лицензии и доступы',
      html`
        ${createButton('itasset', 'Оборудование', { about: 'добавить' })}
        ${createButton('req', 'Заявка в IT', { icon: 'inbox', cls: 'pri', a: 'deskNew', data: { d: 'IT', c: 'Поломка', once: 1 } })}`,
    ),
  tabs: [
    ['queue', 'Заявки', forViewers('req', queue)],
    ['assets', 'Оборудование', () => xView('itasset')],
    ['licenses', 'Лицензии и подписки', () => xView('license')],
    ['access', 'Доступы', access],
    ['kb', 'База знаний', articles],
  ],
});
