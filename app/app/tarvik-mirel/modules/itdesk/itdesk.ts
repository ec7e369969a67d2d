/*
 * Registers the IT service as a module with its badge, head and tabs. The queue, the accesses and
 * the articles have files of their own, brought in by dynamic imports, while equipment and
 * licenses are plain record views and need no more than the name of their type.
 */
import { html, late, pageHead } from '#kit';
import { createButton, forViewers, xView } from '#records';
import { mod } from '#shell';
import { waitingIn } from '../desk/department.ts';

/**
 * The import sits inside a function, so it is up to late when the file is loaded; a static import
 * would pull it in together with this one.
 */
const { access } = late(() => import('./access.ts'));
const { articles } = late(() => import('./articles.ts'));
const { queue } = late(() => import('./queue.ts'));

mod({
  id: 'itdesk',
  name: 'IT-служба',
  icon: 'cpu',
  perm: 'IT-служба',
  catalog: ['IT и продукт', 'Заявки в IT, оборудование, лицензии и доступы'],
  kw: 'it служба поддержка оборудование ноутбуки лицензии подписки доступы база знаний',
  help: 'IT-служба холдинга: заявки сотрудников, учёт оборудования с выдачей под подпись, лицензии и подписки с контролем экономии, доступы по ролям, база знаний.',
  // Being a function, it counts anew whenever it is called instead of keeping the number from
  // registration.
  badge: () => waitingIn('IT'),
  head: () =>
    pageHead(
      'IT-служба',
      'Заявки сотрудников, оборудование, лицензии и доступы',
      html`
        ${createButton('itasset', 'Оборудование', { about: 'добавить' })}
        ${createButton('req', 'Заявка в IT', { icon: 'inbox', cls: 'pri', a: 'deskNew', data: { d: 'IT', c: 'Поломка' } })}`,
    ),
  tabs: [
    ['queue', 'Заявки', forViewers('req', queue)],
    ['assets', 'Оборудование', () => xView('itasset')],
    ['licenses', 'Лицензии и подписки', () => xView('license')],
    ['access', 'Доступы', access],
    ['kb', 'База знаний', articles],
  ],
});
