/*
 * Shows the client's catalogue on the phone: categories, a long list of goods and the cart at the
 * foot. The category chosen in `S.clCat` narrows the list. `render` puts in the frame of that list
 * and `mount` hands the same list to `drawRuns`, so both have to build it from the same goods.
 * Cart figures and controls come from the client role's own catalogue and are shared with it.
 */
import { b2bPrice, CL, products, type Sku } from '#data';
import { count, data, fmx, html, inFull, type Markup, S, tile } from '#kit';
import { lacksPapers } from '#record-types/stock/certificates.ts';
import { createButton, drawRuns, longList } from '#records';
import { cartLines, cartN, cartSum, tellAdded } from '#roles/client/catalog/cart.ts';
import { cartControl, categories, iconOf } from '#roles/client/catalog/catalog.ts';
import { onPhone } from '../../shell/on-phone.ts';
import { mHead, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * Missing papers are told before the stock: with 50 in stock but no declaration, the client reads
 * of the declaration.
 */
const supply = (r: Sku): string =>
  lacksPapers(r) ? 'нет\u00a0декларации' : r.qty > 0 ? 'в\u00a0наличии' : 'под\u00a0заказ';

const product = (r: Sku): Markup => html`<div class="item m-product"${data({ id: r.sku })}>
  ${tile(iconOf(r), 'acc', 36)}
  <b>${r.n}</b>
  <small>${inFull(b2bPrice(r))} · ${supply(r)}</small>
  ${cartControl(r, '10', 'plus')}
</div>`;

/**
 * With no category chosen, everything passes the filter. `render` passes in the goods it has
 * already fetched; `mount` lets them be fetched anew.
 */
const goods = (all = products()) =>
  longList(
    all.filter(({ cat }) => !S.clCat || cat === S.clCat),
    product,
  );

/** What is in the cart, and the way to order that. */
function cart(): Markup | false {
  // An empty cart gives false, so the foot has nothing to show.
  const lines = cartLines();
  return (
    lines.length > 0 &&
    html`<div class="row m-cart">
      <div class="grow">
        <small class="muted">${count(lines.length, 'позиция', 'позиции', 'позиций')} · ${fmx(cartN(lines))} шт.</small>
        <b class="num">${inFull(cartSum(lines))}</b>
      </div>
      ${createButton('b2b', 'Оформить', { icon: undefined, cls: 'pri', a: 'clCheckout' })}
    </div>`
  );
}

MS.k_cat = {
  title: 'Каталог',
  app: 'client',
  tab: 'k_cat',
  desc: 'Каталог с ценами клиента: категории, количество, корзина и оформление заказа.',
  hints: ['Цены со скидкой', 'Корзина', 'Оформление заказа'],
  mod: 'client',
  type: 'b2b',
  render() {
    const all = products();
    return html`${mHead('Каталог', `Ваша скидка ${CL.disc}%`)}
      ${categories(all, 'Все')}
      ${mSec(null, goods(all).frame)}`;
  },
  foot: cart,
  mount: (body) => drawRuns(body, goods()),
};

// The cart comes into sight at the foot of the screen.
onPhone(tellAdded, () => undefined);
