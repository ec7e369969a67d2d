/*
 * Registers the logistics module with its badge, head and tabs. The overview and the costs come
 * from files loaded through late and are wrapped in forViewers with the record type they are
 * about; trips and vehicles are general record views.
 */
import { html, late, pageHead } from '#kit';
import { isServiceDue, isThirsty } from '#record-types/fleet/condition.ts';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';

const { costs } = late(() => import('./costs.ts'));
const { overview } = late(() => import('./overview.ts'));

mod({
  id: 'logistics',
  name: 'Логистика',
  icon: 'truck',
  perm: 'Логистика и доставка',
  catalog: ['Склад, закупки и логистика', 'Рейсы, автопарк, ГСМ, ТО и штрафы'],
  source: 'ERP и склад',
  kw: 'логистика транспорт автопарк рейсы водители топливо гсм то штрафы',
  help: 'Магистральные рейсы между складами, автопарк с контролем расхода топлива, ТО и страховок, расходы на транспорт и штрафы.',
  // Both conditions are tested within one filter, so a vehicle that uses too much fuel and is also
  // due for service counts once.
  badge: () => xRows('vehicle').filter((r) => isThirsty(r) || isServiceDue(r)).length,
  badgeTone: 'warn',
  head: () =>
    pageHead(
      'Логистика',
      'Рейсы между складами и городами, автопарк, расход топлива и обслуживание',
      html`${createButton('ship', 'Новый рейс')}${createButton('vexp', 'Расход', { icon: 'coins', cls: 'pri' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', forViewers('vehicle', overview)],
    ['trips', 'Рейсы', () => xView('ship', { title: 'Рейсы' })],
    ['fleet', 'Автопарк', () => xView('vehicle')],
    ['costs', 'ГСМ и расходы', forViewers('vexp', costs)],
  ],
});
