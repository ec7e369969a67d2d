/*
 * Takes an order from the form through a confirmation dialog to its placement. `A.ordSubmit`
 * checks the typed order, keeps it in `asked` and opens a dialog whose body is the live part
 * `LIVE.asked`. That part reads the shared variable when it is drawn, so `asked` has to be set
 * before the dialog opens. Confirming leads to `place`, which then starts a new order in the form.
 */
import { MKT } from '#data';
import { $, A, btn, facts, html, note, openModal, toast, usd } from '#kit';
import { guardChange } from '#records';
import { LIVE, live } from '#shell';
import { placeOrder } from './carry-out.ts';
import { exact, exitText, quantity } from './figures.ts';
import { lacks, type OrderDraft, priceOf, TYPES, total } from './order.ts';
import { newOrder, typedOrder } from './order-form.ts';
import { riskWarning } from './risk-warning.ts';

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
  ])}${riskWarning(asked) || note('shield', 'Риск-контролёр: ордер в пределах лимитов.')}</div>`;
};

/** Whether the order may be placed now. Whoever can't hears why. */
function mayPlace(order: OrderDraft): boolean {
  if (!guardChange('trading')) return false;
  // With nothing lacking, `why` is undefined and the order passes. Otherwise the second entry
  // completes the id of the input to focus; if no element has that id, only the toast is shown.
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
  // Asked again, because rights and prices may have changed while the dialog was open.
  if (!mayPlace(order)) return;
  placeOrder(order);
  newOrder();
}
