import type { Order } from '#data';
import { html, type Markup, money, note, stepsHTML } from '#kit';

const WAY = [
  ['new', 'Принят'],
  ['pick', 'Собран'],
  ['ship', 'Передан курьеру'],
  ['done', 'Доставлен'],
] as const;

/** How far an order has come, or why it came back. */
export function orderOverview({ st, retWhy, retSum }: Order): Markup {
  if (st !== 'ret') return stepsHTML('Путь заказа', WAY, st);
  const refund = retSum ? `, к возврату ${money(retSum, { full: true })}` : '';
  return note('undo', html`<b>Возврат.</b> ${retWhy || 'Причина не указана'}${refund}`, 'err');
}
