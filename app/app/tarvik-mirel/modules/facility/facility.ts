import { type DeskRequest, openReq } from '#data';
import { pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';
import { rooms } from '../booking/schedule.ts';
import { supplies } from './supplies.ts';

const isOurs = ({ dept }: DeskRequest): boolean => dept === 'АХО';

mod({
  id: 'facility',
  name: 'Офис и АХО',
  icon: 'building',
  kw: 'ахо офис хозяйственный ремонт уборка канцтовары переговорные',
  help: 'Административно-хозяйственный отдел: заявки на ремонт и уборку, переговорные, запасы хозтоваров с автоматическим заказом.',
  badge: () => xRows('req').filter((r) => isOurs(r) && openReq(r)).length,
  head: () =>
    pageHead(
      'Офис и АХО',
      'Ремонт, уборка, переговорные и хозтовары офисов холдинга',
      createButton('req', 'Заявка в АХО', { cls: 'pri', a: 'deskNew', data: { d: 'АХО', c: 'Ремонт', once: 1 } }),
    ),
  tabs: [
    [
      'requests',
      'Заявки',
      () => xView('req', { base: isOurs, preset: () => ({ dept: 'АХО' }), createLbl: 'Заявка в АХО' }),
    ],
    ['rooms', 'Переговорные', forViewers('booking', rooms)],
    ['supplies', 'Хозтовары', supplies],
  ],
});
