/*
 * Shows either the goods below their minimum or the latest orders, as chosen in part, and
 * registers this as MS.erp. The low goods take two steps: render puts the frame of longList on the
 * page, then mount hands a list to drawRuns. The button in a row only names mOrderSup, whose
 * handler comes with the import of supplier-order.ts.
 */
import { isLow, ORD_ST, type Order, type Sku } from '#data';
import { btn, counter, data, empty, fmx, html, type Markup, money, pillOf, tile } from '#kit';
import { can, drawRuns, longList, opens, xRows, xShown } from '#records';
import { onItsWay } from '#trade/needs/needed.ts';
import { choice } from '../../shell/choice.ts';
import { mNav, mNew, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import './supplier-order.ts';

const part = choice('mErp', 'Что показать', { stock: 'Остатки', orders: 'Заказы' }, 'stock');

function lowRow(r: Sku): Markup {
  const { sku, n, wh, qty, min } = r;
  const more = onItsWay(r);
  // An item that has run out entirely gets the err tone, one with something left gets warn. What
  // is on its way is mentioned only above zero.
  return html`<div class="item"${data({ id: sku })}>
    ${tile('box', qty ? 'warn' : 'err', 36)}
    <button type="button" class="lead-on"${data(opens('sku', sku))}><b>${n}</b><small>${sku}, ${wh}, осталось ${fmx(qty, 2)} из ${fmx(min, 2)}${more > 0 && `, заказано ${fmx(more, 2)}`}</small></button>
    ${can('po', 'create') && btn('Заказать', { a: 'mOrderSup', data: { v: sku }, about: n })}
  </div>`;
}

/**
 * A function, so stock() and mount each work from the rows as they are at that moment.
 */
const low = () => longList(xRows('sku').filter(isLow), lowRow);

function stock(): Markup {
  const { items, frame } = low();
  return items.length
    ? mSec(html`Ниже минимума ${counter(items.length)}`, frame)
    : empty('check2', 'Все остатки в норме', 'Mirel сообщит, когда товар подойдёт к минимуму');
}

/**
 * Channel and city may be missing: filtering them first leaves no stray comma.
 */
const orderRow = ({ id, cust, ch, city, sum: total, st }: Order): Markup =>
  mRow({
    icon: 'cart',
    title: `${id}, ${cust}`,
    sub: [ch, city].filter(Boolean).join(', '),
    right: money(total),
    status: pillOf(ORD_ST, st),
    use: opens('order', id),
  });

function orders(): Markup {
  // Nothing is sorted here, so which orders count as the last twelve rests on the order in which
  // xShown gives them.
  const last = xShown('order').slice(0, 12);
  return last.length
    ? mSec('Последние заказы', last.map(orderRow))
    : empty('cart', 'Заказов нет', 'Новые появятся здесь');
}

MS.erp = {
  title: 'Склад',
  desc: 'Остатки ниже минимума с заказом в один тап и статусы заказов.',
  hints: ['Остатки и заказы', 'Заказ поставщику'],
  mod: 'erp',
  render: () => html`
    ${mNav('Склад и заказы', mNew('order'))}
    ${part.html()}
    ${part.now === 'stock' ? stock() : orders()}
    ${mxLinks(['order', 'sku', 'po', 'supplier', 'ship'])}`,
  mount: (body) => drawRuns(body, low()),
};
