import { MKT, ORDERS_T, POSITIONS, type TradeOrder } from '#data';
import { xNotify, xRedraw } from '#records';
import { LIVE_HOOKS } from '#shell';
import { ownTrades, setOrder } from '../desk.ts';
import { carryOut, inWords } from './carry-out.ts';
import { lacks, type Order, TYPES } from './order.ts';
import { closePosition } from './positions.ts';

/** Whether the market has come to an order's price: a stop waits until it goes on, any other one for a better price. */
function isReached({ k, side, type, px }: TradeOrder): boolean {
  const isUpwards = (side === 'buy') === (type === TYPES.stop.short);
  return isUpwards ? MKT[k].px >= px : MKT[k].px <= px;
}

const tell = (t: string, d: string) => xNotify({ ic: 'candles', t, d, route: 'trading' });

LIVE_HOOKS.push(() => {
  const before = ownTrades.get();
  // Those of the demo data, which have no account, are invented, as the market is.
  for (const { id, k, side, qty, acc, lev = 1, exit } of ORDERS_T.filter((order) => order.acc && isReached(order))) {
    const order: Order = { k, side, qty, acc: acc!, lev, type: 'market' };
    if (lacks(order)) continue;
    tell('Ордер исполнен', inWords(order));
    setOrder(id, null);
    carryOut({ ...order, exit });
  }
  for (const one of [...POSITIONS]) {
    const { sym, px } = MKT[one.k];
    const { tp = Infinity, sl = 0 } = one.exit ?? {};
    if (px >= tp || px <= sl)
      tell(`Позиция ${sym} закрыта: ${px >= tp ? 'тейк-профит' : 'стоп-лосс'}`, `Результат ${closePosition(one)[0]}`);
  }
  if (ownTrades.get() !== before) xRedraw();
});
