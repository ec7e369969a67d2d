/*
 * Registers the delivery module with its texts, badge, head and tabs. Dispatch, zones and cash are
 * drawn by code wrapped in late with a dynamic import, whereas the lists of deliveries and
 * couriers come straight from xView.
 */
import { isWaiting } from '#data';
import { late, pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';

/**
 * The import sits inside a function, so loading this module doesn't load the tab's code. A static
 * import of the same file here would undo that.
 */
const { cash } = late(() => import('./cash.ts'));
const { dispatch } = late(() => import('./dispatch.ts'));
const { zones } = late(() => import('./zones.ts'));

mod({
  id: 'delivery',
  name: 'Доставка',
  icon: 'mappin',
  perm: 'Логистика и доставка',
  catalog: ['Склад, закупки и логистика', 'Диспетчерская курьеров на карте, интервалы и наложенный платёж'],
  source: 'ERP и склад',
  kw: 'доставка курьеры диспетчерская маршруты зоны тарифы наложенный платёж',
  help: 'Диспетчерская последней мили: карта с курьерами в реальном времени, распределение доставок, интервалы, наложенный платёж и сдача наличных в кассу.',
  // As a function, it counts the deliveries waiting at the time of the call.
  badge: () => xRows('delivery').filter(isWaiting).length,
  head: () =>
    pageHead(
      'Доставка',
      'Курьеры на карте в реальном времени, распределение доставок и наличные',
      createButton('delivery', 'Новая доставка', { cls: 'pri' }),
    ),
  tabs: [
    ['dispatch', 'Диспетчерская', forViewers('delivery', dispatch)],
    ['list', 'Доставки', () => xView('delivery')],
    ['couriers', 'Курьеры', () => xView('courier')],
    ['zones', 'Зоны и тарифы', forViewers('delivery', zones)],
    ['cash', 'Наличные курьеров', forViewers('courier', cash)],
  ],
});
