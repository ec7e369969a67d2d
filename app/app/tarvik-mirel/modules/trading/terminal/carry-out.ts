import { MKT } from '#data';
import { fnum, toast } from '#kit';
import { freshId, xAudit } from '#records';
import { addOrder, endPosition, setPosition, settleTrade } from '../desk.ts';
import { quantity } from './figures.ts';
import { fee, heldOf, type OrderDraft, priceOf, TYPES, total } from './order.ts';

/** What was bought, and no more of what is held, is sold at whichever of the two prices comes first. */
function placeExit({ k, qty, acc, lev, exit: { tp, sl } = {} }: OrderDraft): void {
  const sale = { k, side: 'sell', qty, acc, lev, pair: freshId('e') } as const;
  if (tp) addOrder({ ...sale, type: 'Тейк-профит', px: tp });
  if (sl) addOrder({ ...sale, type: 'Стоп-лосс', px: sl });
}

/** What is held already grows, at the mean of both prices. */
function buy({ k, qty, acc, lev }: OrderDraft): void {
  const { px, dec } = MKT[k];
  const held = heldOf(k);
  if (!held) {
    const id = freshId('p');
    setPosition(id, { id, k, side: 'long', qty, entry: px, lev, acc });
    return;
  }
  const mean = (held.entry * held.qty + px * qty) / (held.qty + qty);
  // With two decimals more than a price it is shown as it is, so that everybody can reckon with it.
  const entry = Number(mean.toFixed(dec + 2));
  setPosition(held.id, { entry, qty: Number((held.qty + qty).toFixed(8)) });
}

function sell({ k, qty }: OrderDraft): void {
  const held = heldOf(k)!;
  const left = Number((held.qty - qty).toFixed(8));
  if (left) setPosition(held.id, { qty: left });
  else endPosition(held);
}

/** Buys or sells at the market's price. */
export function carryOut(order: OrderDraft): void {
  const { k, side, qty } = order;
  const isBuy = side === 'buy';
  settleTrade({ k, side, px: MKT[k].px, qty }, (isBuy ? -1 : 1) * total(order) - fee(order));
  (isBuy ? buy : sell)(order);
  if (isBuy) placeExit(order);
}

/** "покупка 0,250 BTC/USDT по 104 250,00" */
export function inWords(order: OrderDraft): string {
  const { sym, dec } = MKT[order.k];
  return `${order.side === 'buy' ? 'покупка' : 'продажа'} ${quantity(order.qty, 3)} ${sym} по ${fnum(priceOf(order), dec)}`;
}

/** Places an order that lacks nothing, and says so: at the market's price it is carried out, any other waits for its price. */
export function placeOrder(order: OrderDraft): void {
  const { type, ...wanted } = order;
  const what = inWords(order);
  if (type === 'market') {
    carryOut(order);
    xAudit('Исполнил ордер', what);
    toast(`Исполнено: ${what}`);
  } else {
    addOrder({ ...wanted, px: priceOf(order), type: TYPES[type].short });
    xAudit('Выставил ордер', what);
    toast('Ордер выставлен');
  }
}
