/*
 * Registers the office department as a module with tabs for requests, meeting rooms and supplies.
 * Requests come from the shared desk code, while the other two tabs draw views from modules that
 * are imported through late.
 */
import { late, pageHead } from '#kit';
import { createButton, forViewers } from '#records';
import { mod } from '#shell';
import { requestsTo, waitingIn } from '../desk/department.ts';

/**
 * The import sits in a callback, so that late decides when the booking code is loaded; a static
 * import would load it along with this module.
 */
const { rooms } = late(() => import('../booking/schedule.ts'));
const { supplies } = late(() => import('./supplies.ts'));

mod({
  id: 'facility',
  name: 'Офис и АХО',
  icon: 'building',
  perm: 'АХО и качество',
  catalog: ['Безопасность и офис', 'Заявки офиса, переговорные и хозтовары'],
  kw: 'ахо офис хозяйственный ремонт уборка канцтовары переговорные',
  help: 'Административно-хозяйственный отдел: заявки на ремонт и уборку, переговорные, запасы хозтоваров с автоматическим заказом.',
  badge: () => waitingIn('АХО'),
  head: () =>
    pageHead(
      'Офис и АХО',
      'Ремонт, уборка, переговорные и хозтовары офисов холдинга',
      createButton('req', 'Заявка в АХО', { cls: 'pri', a: 'deskNew', data: { d: 'АХО', c: 'Ремонт' } }),
    ),
  tabs: [
    ['requests', 'Заявки', () => requestsTo('АХО', 'Заявка в АХО')],
    ['rooms', 'Переговорные', forViewers('booking', rooms)],
    ['supplies', 'Хозтовары', supplies],
  ],
});
