/*
 * Draws the supplier's table of purchase orders, one row for each that vdOrders returns, with its
 * goods, status and next steps. The buttons do nothing themselves: they carry an action name and
 * the order's id, and the handler looks the order up again by that id. papers.ts and ship-order.ts
 * are imported only so that their handlers for vdPoDl and vdShip get registered.
 */
import type { PurchaseOrder } from '#data';
import { empty, fmtD, fmx, html, ibtn, inFull, type Markup, panel, pill, tableHTML } from '#kit';
import { stillAwaited } from '#record-types/supply/awaited.ts';
import { changeButton } from '#records';
import './confirm-order.ts';
import { statusOf, vdOrders, wantsConfirming, wantsShipping } from './dealings.ts';
import './papers.ts';
import './ship-order.ts';

/** What the supplier does next with an order, and its paper. */
function steps(order: PurchaseOrder): Markup {
  // What both main buttons share; each adds its own action to a copy, so neither affects the
  // other.
  const use = { cls: 'pri sm', data: { id: order.id }, about: order.id };
  return html`<div class="acts">
    ${wantsConfirming(order) && changeButton('vendor', 'Подтвердить', { ...use, a: 'vdConf' })}
    ${wantsShipping(order) && changeButton('vendor', 'Отгрузить', { ...use, icon: 'truck', a: 'vdShip' })}
    ${ibtn('download', 'vdPoDl', 'Скачать заказ', { data: { id: order.id }, about: order.id })}
  </div>`;
}

export function orderStatus(order: PurchaseOrder): Markup {
  const [, label, tone] = statusOf(order);
  return pill(label, tone);
}

/** What an order brings, and what is missing of one that has come in part. */
function goods(order: PurchaseOrder): Markup {
  const rest = stillAwaited(order);
  // The non-breaking spaces keep the name, the sign and the quantity together. The warning is left
  // out when stillAwaited returns nothing.
  return html`${order.lines.map(({ n, q }) => html`<div>${n}\u00a0×\u00a0${fmx(q, 2)}</div>`)}
    ${rest && html`<div class="toned warn">Ждём ещё: ${rest}</div>`}`;
}

export function orders(): Markup {
  const rows = vdOrders();
  const table = tableHTML(
    [
      { l: 'Заказ', r: ({ id }) => html`<b>${id}</b>` },
      { l: 'Позиции', r: goods },
      { l: 'Склад', k: 'wh', cls: 'extra' },
      { l: 'Поставка до', r: ({ eta }) => fmtD(eta) },
      { l: 'Сумма без НДС', r: ({ sum }) => inFull(sum), num: true },
      { l: 'Статус', r: orderStatus },
      { l: '', r: steps },
    ],
    rows,
  );
  // The table is built in any case, but without rows the panel shows the empty notice in its
  // place.
  return panel(
    'Заказы Tarvik Group',
    rows.length ? table : empty('truck', 'Заказов нет', 'Новые заказы Tarvik Group появятся здесь'),
    {
      flush: true,
      sub: 'Подтвердите заказ в течение 24 часов. После отгрузки склад Tarvik Group получит задание на приёмку',
    },
  );
}
