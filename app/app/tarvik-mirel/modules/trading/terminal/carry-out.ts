import { MKT } from '#data';
import { fnum } from '#kit';
import { freshId } from '#records';
import { setPosition, settleTrade } from '../desk.ts';
import { quantity } from './figures.ts';
import { fee, heldOf, type Order, priceOf, total } from './order.ts';

/** What is held already grows, at the mean of both prices. */
function buy({ k, qty, acc, lev, exit }: Order): void {
  const { px, dec } = MKT[k];
  const held = heldOf(k);
  if (!held) {
    const id = freshId('p');
    setPosition(id, { id, k, side: 'long', qty, entry: px, lev, acc, exit });
    return;
  }
  const mean = (held.entry * held.qty + px * qty) / (held.qty + qty);
  // With two decimals more than a price it is shown as it is, so that everybody can reckon with it.
  const entry = Number(mean.toFixed(dec + 2));
  setPosition(held.id, { entry, qty: Number((held.qty + qty).toFixed(8)), exit: exit ?? held.exit });
}

function sell({ k, qty, exit }: Order): void {
  const held = heldOf(k)!;
  const left = Number((held.qty - qty).toFixed(8));
  setPosition(held.id, left ? { qty: left, exit: exit ?? held.exit } : null);
}

/** Buys or sells at the market's price. */
export function carryOut(order: Order): void {
  const { k, side, qty } = order;
  const isBuy = side === 'buy';
  settleTrade({ k, side, px: MKT[k].px, qty }, (isBuy ? -1 : 1) * total(order) - fee(order));
  (isBuy ? buy : sell)(order);
}

/** "покупка 0,250 BTC/USDT по 104 250,00" */
export function inWords(order: Order): string {
  const { sym, dec } = MKT[order.k];
  return `${order.side === 'buy' ? 'покупка' : 'продажа'} ${quantity(order.qty, 3)} ${sym} по ${fnum(priceOf(order), dec)}`;
}
