/*
 * Registers the tiles of the personas who deal with stock, transport and purchases. Each entry in
 * `TILES` is a function, so its figures are counted whenever `personaTiles` asks for them. That
 * function also drops tiles with closed screens and picks the plural form of a note.
 */
import { isOnLine, isWaiting, vdClaims } from '#data';
import { inFull, inStatus, sum } from '#kit';
import { ON_TIME } from '#modules/delivery/dispatch.ts';
import { coming } from '#modules/erp/cells/cells.ts';
import { lowStock } from '#modules/erp/inventory.ts';
import { openTasks } from '#modules/erp/tasks/tasks.ts';
import { isUndecided } from '#record-types/procurement/bids.ts';
import { ENT, xRows, xShown } from '#records';
import { outOf, TILES } from '../tile.ts';

const onLine = (): number => xRows('courier').filter(isOnLine).length;
const unassigned = (): number => xRows('delivery').filter(isWaiting).length;

// A count with three word forms must stay a number, as the form is chosen by it: 3 gives
// "позиции", 5 gives "позиций".
TILES.wh = () => [
  ['Задания', openTasks().length, 'открыто', 'box', 'erp', 'wtasks'],
  ['Ниже минимума', lowStock().length, ['позиция', 'позиции', 'позиций'], 'alert', 'erp', 'inventory'],
  ['В пути', coming(), ['поставка', 'поставки', 'поставок'], 'truck', 'erp', 'cells'],
  ['Новые заказы', inStatus(xRows('order'), 'new'), 'к сборке', 'package', 'erp', 'orders'],
];

TILES.logist = () => {
  const vehicles = xRows('vehicle');
  // `outOf` makes text such as "5 из 18", from which no plural can be picked, so its note is a
  // plain string.
  return [
    ['В рейсе', outOf(inStatus(vehicles, 'route'), vehicles.length), 'машин', 'truck', 'logistics', 'fleet'],
    ['Рейсов в пути', inStatus(xRows('ship'), 'acc'), 'между складами', 'map', 'logistics', 'trips'],
    ['Курьеров на линии', onLine(), 'в Москве', 'mappin', 'delivery', 'dispatch'],
    ['Ждут курьера', unassigned(), ENT.delivery!.forms, 'alert', 'delivery', 'dispatch'],
  ];
};

TILES.dispatch = () => {
  const couriers = xRows('courier');
  // Adds up the cash of all couriers, whether they are on the line or not.
  const cash = sum(couriers.map((r) => r.cash));
  return [
    ['Ждут курьера', unassigned(), ENT.delivery!.forms, 'alert', 'delivery', 'dispatch'],
    ['Курьеров на линии', onLine(), `из ${couriers.length}`, 'users', 'delivery', 'couriers'],
    ['Вовремя', ON_TIME, 'за сегодня', 'clock', 'delivery', 'dispatch'],
    ['Наличные у курьеров', inFull(cash), 'сдать до 21:00', 'coins', 'delivery', 'cash'],
  ];
};

TILES.buyer = () => {
  const orders = xShown('po');
  // Only these two states wait for a decision. The tile of `cafe` counts more widely: whatever is
  // neither done nor rejected.
  const asked = xShown('prq').filter(({ st }) => st === 'new' || st === 'appr');
  return [
    ['Заявки', asked.length, 'ждут решения', 'cart', 'procurement', 'requests'],
    ['Тендеры', xRows('rfq').filter(isUndecided).length, 'открыто', 'scale', 'procurement', 'rfq'],
    [
      'Заказы в пути',
      inStatus(orders, 'sent') + inStatus(orders, 'transit'),
      'у поставщиков',
      'truck',
      'procurement',
      'po',
    ],
    ['Претензии', vdClaims().filter(({ st }) => st !== 'closed').length, 'открыто', 'alert', 'vendor', 'claims'],
  ];
};
