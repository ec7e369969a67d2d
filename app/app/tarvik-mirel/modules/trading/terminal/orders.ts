import { MKT, ORDERS_T, type TradeOrder } from '#data';
import { A, dropSecondClick, earlier, empty, html, type Markup, pill, tableHTML, toast } from '#kit';
import { changeButton, demoTable, guardChange } from '#records';
import { refresh } from '#shell';
import { exact, quantity } from './figures.ts';

demoTable(ORDERS_T);

export const sidePill = (side: TradeOrder['side']): Markup =>
  side === 'buy' ? pill('Покупка', 'ok') : pill('Продажа', 'err');

export function orders(): Markup {
  if (!ORDERS_T.length) return empty('candles', 'Открытых ордеров нет');
  return tableHTML(
    [
      { l: 'Инструмент', r: ({ k }) => html`<b>${MKT[k].sym}</b>` },
      { l: 'Сторона', r: ({ side }) => sidePill(side) },
      { l: 'Тип', k: 'type' },
      { l: 'Цена', num: true, r: ({ k, px }) => exact(px, MKT[k].dec) },
      { l: 'Кол-во', num: true, r: ({ qty }) => quantity(qty) },
      { l: 'Статус', r: ({ st }) => pill(st, 'info') },
      { l: 'Создан', r: ({ t }) => earlier(t) },
      {
        l: '',
        num: true,
        r: ({ id, k, px, qty }) =>
          changeButton('trading', 'Отменить', {
            cls: 'xs',
            a: 'ordCancel',
            data: { id },
            about: `${MKT[k].sym}, ${quantity(qty)} по ${exact(px, MKT[k].dec)}`,
          }),
      },
    ],
    ORDERS_T,
    { cls: 'dense' },
  );
}

A.ordCancel = ({ dataset: { id } }) => {
  const at = ORDERS_T.findIndex((order) => order.id === id);
  if (at < 0 || !guardChange('trading')) return;
  ORDERS_T.splice(at, 1);
  toast('Ордер отменён', 'info');
  refresh();
  // The next order has come beneath the pointer.
  dropSecondClick();
};
