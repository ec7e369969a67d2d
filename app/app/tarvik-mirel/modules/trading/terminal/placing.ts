import { MKT, POSITIONS } from '#data';
import { $, A, btn, facts, fnum, html, type Markup, note, nowT, openModal, toast, usd } from '#kit';
import { freshId, guardChange } from '#records';
import { LIVE, live } from '#shell';
import { setOrder, setPosition } from '../desk.ts';
import { exact, quantity } from './figures.ts';
import { lacks, type Order, priceOf, TYPES, total } from './order.ts';
import { newOrder, typedOrder } from './order-form.ts';

/** Above this many dollars, an order needs a second thought. */
const MUCH = 25_000;

function riskNote(order: Order): Markup {
  const sum = total(order);
  if (sum <= MUCH) return note('shield', 'Риск-контролёр: ордер в пределах лимитов.');
  const share = Math.min(100, Math.round(33 + sum / 28_400));
  return note(
    'alert',
    `Сумма больше ${usd(MUCH, 0)}. Риск-контролёр просит подтвердить: доля ${order.k} в портфеле станет ${share}%.`,
    'warn',
  );
}

/** The order that somebody is asked about. At the market's price it follows the market, until it is confirmed. */
let asked: Order;

LIVE.asked = () => {
  const { k, type, qty, acc } = asked;
  const price = `${exact(priceOf(asked), MKT[k].dec)} $`;
  return html`<div class="stack">${facts([
    ['Тип', TYPES[type].name],
    ['Цена', type === 'market' ? `по рынку, около ${price}` : price],
    ['Количество', quantity(qty, 3)],
    ['Сумма', usd(total(asked))],
    ['Счёт', acc],
  ])}${riskNote(asked)}</div>`;
};

A.ordSubmit = () => {
  if (!guardChange('trading')) return;
  const order = typedOrder();
  const wrong = lacks(order);
  if (wrong) {
    toast(wrong === 'Qty' ? 'Укажите количество' : 'Укажите цену', 'warn');
    $(`#ord${wrong}`)?.focus();
    return;
  }
  asked = order;
  const isBuy = order.side === 'buy';
  openModal({
    title: `${isBuy ? 'Покупка' : 'Продажа'} ${MKT[order.k].sym}`,
    body: live('asked'),
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Подтвердить', { a: 'confirmOk', cls: isBuy ? 'okfill' : 'dangerfill' })}`,
    size: 'sm',
    noFocus: true,
    onSubmit: () => place(order),
  });
};

/** Buys at once: what is held already grows, at the mean of both prices. */
function buy({ k, qty, acc, lev }: Order): void {
  const { px, dec } = MKT[k];
  const held = POSITIONS.find((position) => position.k === k && position.side === 'long');
  if (!held) {
    const id = freshId('p');
    setPosition(id, { id, k, side: 'long', qty, entry: px, lev, acc });
    return;
  }
  const mean = (held.entry * held.qty + px * qty) / (held.qty + qty);
  // With two decimals more than a price it is shown as it is, so that everybody can reckon with it.
  setPosition(held.id, { entry: Number(mean.toFixed(dec + 2)), qty: Number((held.qty + qty).toFixed(8)) });
}

function place(order: Order): void {
  if (!guardChange('trading')) return;
  const { k, side, type, qty } = order;
  const { sym, dec } = MKT[k];
  const px = priceOf(order);
  if (type === 'market') {
    if (side === 'buy') buy(order);
    toast(`Исполнено: ${side === 'buy' ? 'покупка' : 'продажа'} ${quantity(qty, 3)} ${sym} по ${fnum(px, dec)}`);
  } else {
    const id = freshId('o');
    const placed = { st: 'Открыт', filled: 0, t: nowT(), at: Date.now() };
    setOrder(id, { id, k, side, type: TYPES[type].short, px, qty, ...placed });
    toast('Ордер выставлен');
  }
  newOrder();
}
