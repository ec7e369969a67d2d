/*
 * Shows the open orders as a table and lets a person cancel one. Each row's button carries the
 * order's id to `A.ordCancel`, which looks the order up again, takes it out through `setOrder`,
 * records that and redraws the table.
 */
import { BOTS, MKT, ORDERS_T, type TradeOrder } from '#data';
import { A, dropSecondClick, empty, html, type Markup, pill, tableHTML, toast } from '#kit';
import { changeButton, guardChange, xAudit } from '#records';
import { refresh } from '#shell';
import { setOrder } from '../desk.ts';
import { exact, quantity } from './figures.ts';

export const sidePill = (side: TradeOrder['side']): Markup =>
  side === 'buy' ? pill('Покупка', 'ok') : pill('Продажа', 'err');

/** Who has placed an order: a bot or a person. */
export const source = (bot?: string): string => (bot ? `Бот «${BOTS.find(({ id }) => id === bot)?.n}»` : 'Вручную');

/**
 * The list is turned round in a copy, so its last order comes first while `ORDERS_T` stays as it
 * is.
 */
export function orders(): Markup {
  if (!ORDERS_T.length) return empty('candles', 'Открытых ордеров нет');
  return tableHTML(
    [
      { l: 'Инструмент', r: ({ k, bot }) => html`<b>${MKT[k].sym}</b><small class="muted">${source(bot)}</small>` },
      { l: 'Сторона', r: ({ side }) => sidePill(side) },
      { l: 'Тип', k: 'type' },
      { l: 'Цена', num: true, r: ({ k, px }) => exact(px, MKT[k].dec) },
      { l: 'Кол-во', num: true, r: ({ qty }) => quantity(qty) },
      { l: 'Статус', r: ({ st }) => pill(st, 'info') },
      { l: 'Источник', cls: 'extra', r: ({ bot }) => source(bot) },
      { l: 'Создан', k: 't' },
      {
        l: '',
        num: true,
        // The button has the same word in each row, so `about` tells which order it means.
        r: ({ id, k, px, qty }) =>
          changeButton('trading', 'Отменить', {
            cls: 'xs',
            a: 'ordCancel',
            data: { id },
            about: `${MKT[k].sym}, ${quantity(qty)} по ${exact(px, MKT[k].dec)}`,
          }),
      },
    ],
    ORDERS_T.toReversed(),
    { cls: 'dense' },
  );
}

A.ordCancel = ({ dataset: { id } }) => {
  // The order may have been carried out since the table was drawn; then nothing is cancelled or
  // recorded.
  const order = ORDERS_T.find((one) => one.id === id);
  if (!order || !guardChange('trading')) return;
  // Only this id is taken out: the other order of a `pair`, such as the stop-loss beside a
  // take-profit, isn't touched here.
  setOrder(order.id, null);
  // `order` was kept from the search, so it can still be described once it is off the list.
  xAudit('Отменил ордер', `${MKT[order.k].sym}, ${quantity(order.qty)} по ${exact(order.px, MKT[order.k].dec)}`);
  toast('Ордер отменён', 'info');
  refresh();
  // The next order has come beneath the pointer.
  dropSecondClick();
};
