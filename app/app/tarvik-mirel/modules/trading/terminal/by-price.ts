import { MKT, ORDERS_T, type TradeOrder } from '#data';
import { xNotify, xRedraw } from '#records';
import { LIVE_HOOKS } from '#shell';
import { ownTrades, setOrder } from '../desk.ts';
import { carryOut, inWords } from './carry-out.ts';
import { heldOf, lacks, type OrderDraft } from './order.ts';

/** Whether the market has come to an order's price: a stop waits until it goes on, any other one for a better price. */
function isReached({ k, side, type, px }: TradeOrder): boolean {
  const isUpwards = (side === 'buy') === type.startsWith('Стоп');
  return isUpwards ? MKT[k].px >= px : MKT[k].px <= px;
}

LIVE_HOOKS.push(() => {
  const before = ownTrades.get();
  // Those of the demo data, which have no account, are invented, as the market is.
  for (const one of ORDERS_T.filter((order) => order.acc && isReached(order))) {
    const { k, side, acc, lev = 1, exit, pair } = one;
    // Some of what is to be sold may have been sold meanwhile.
    const qty = pair ? Math.min(one.qty, heldOf(k)?.qty ?? 0) : one.qty;
    const order: OrderDraft = { k, side, qty, acc: acc!, lev, type: 'market' };
    if (lacks(order)) continue;
    const t = pair ? `Сработал ${one.type.toLowerCase()}` : 'Ордер исполнен';
    xNotify({ ic: 'candles', t, d: inWords(order), route: 'trading' });
    for (const { id } of pair ? ORDERS_T.filter((other) => other.pair === pair) : [one]) setOrder(id, null);
    carryOut({ ...order, exit });
  }
  if (ownTrades.get() !== before) xRedraw();
});
