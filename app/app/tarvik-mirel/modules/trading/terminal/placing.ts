import { MKT } from '#data';
import { $, A, btn, facts, html, type Markup, note, openModal, toast, usd } from '#kit';
import { guardChange, xAudit } from '#records';
import { LIVE, live } from '#shell';
import { addOrder } from '../desk.ts';
import { share } from '../worth.ts';
import { carryOut, inWords } from './carry-out.ts';
import { exact, exitText, quantity } from './figures.ts';
import { lacks, type OrderDraft, priceOf, TYPES, total } from './order.ts';
import { newOrder, typedOrder } from './order-form.ts';

/** Above this many dollars, an order needs a second thought. */
const MUCH = 25_000;

function riskNote(order: OrderDraft): Markup {
  const sum = total(order);
  if (sum <= MUCH) return note('shield', 'Риск-контролёр: ордер в пределах лимитов.');
  const after = Math.min(100, Math.round(share(({ k }) => k === order.k) + sum / 28_400));
  const why = order.side === 'buy' ? `: доля ${order.k} в портфеле станет ${after}%` : ' продажу';
  return note('alert', `Сумма больше ${usd(MUCH, 0)}. Риск-контролёр просит подтвердить${why}.`, 'warn');
}

/** The order that somebody is asked about. At the market's price it follows the market, until it is confirmed. */
let asked: OrderDraft;

LIVE.asked = () => {
  const { k, type, qty, acc, exit } = asked;
  const price = `${exact(priceOf(asked), MKT[k].dec)} $`;
  return html`<div class="stack">${facts([
    ['Тип', TYPES[type].name],
    ['Цена', type === 'market' ? `по рынку, около ${price}` : price],
    ['Количество', quantity(qty, 3)],
    ['Сумма', usd(total(asked))],
    ['Счёт', acc],
    ...(exit ? ([['Закрыть позицию', exitText(k, exit).join(', ') || '—']] as const) : []),
  ])}${riskNote(asked)}</div>`;
};

/** Whether the order may be placed now. Whoever can't hears why. */
function mayPlace(order: OrderDraft): boolean {
  if (!guardChange('trading')) return false;
  const [why, field] = lacks(order) ?? [];
  if (!why) return true;
  toast(why, 'warn');
  $(`#ord${field}`)?.focus();
  return false;
}

A.ordSubmit = () => {
  const order = typedOrder();
  if (!mayPlace(order)) return;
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

function place(order: OrderDraft): void {
  if (!mayPlace(order)) return;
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
  newOrder();
}
