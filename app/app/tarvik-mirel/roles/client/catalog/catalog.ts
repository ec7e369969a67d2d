import { b2bPrice, CL, products, type Sku } from '#data';
import {
  A,
  chips,
  count,
  data,
  eachUser,
  empty,
  findHTML,
  fmx,
  hashStr,
  html,
  ibtn,
  ic,
  inFull,
  type Markup,
  S,
  type Tone,
  tile,
} from '#kit';
import { lacksPapers } from '#record-types/stock/certificates.ts';
import { type Body, can, createButton, drawRuns, longCards } from '#records';
import { refresh } from '#shell';
import { cartLines, cartN, cartSum } from './cart.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The category that the client's catalogue shows, none for all of them, and what is looked for there. */
    clCat: string;
    clQ: string;
  }
}
eachUser(() => Object.assign(S, { clCat: '', clQ: '' }));

const ICONS: Record<string, string | undefined> = {
  Электроника: 'cpu',
  Дом: 'home',
  'Tarvik Café': 'coffee',
  Красота: 'spark',
  'Детские товары': 'gift',
  Спорт: 'activity',
};

export const iconOf = ({ cat }: Sku): string => ICONS[cat] ?? 'box';

function quantity({ sku, n }: Sku): Markup {
  const disabled = !can('b2b', 'create');
  const step = (icon: string, title: string, v: number) =>
    ibtn(icon, 'clQty', title, { data: { id: sku, v }, about: n, s: 14, disabled });
  return html`<div class="quantity" role="group" aria-label="Количество">
    ${step('minus', 'Меньше', -1)}
    <input class="inp num" value="${S.cart[sku]}" inputmode="numeric" autocomplete="off" aria-label="Количество ${n}"${disabled && html` disabled`}${data({ ch: 'clQtySet', id: sku })}>
    ${step('plus', 'Больше', 1)}
  </div>`;
}

/** Puts ten of a product into the cart, or shows how many there are and lets the client change that. */
export const cartControl = (r: Sku, label: string, icon?: string): Markup =>
  S.cart[r.sku]
    ? quantity(r)
    : createButton('b2b', label, {
        icon,
        a: 'clQty',
        data: { id: r.sku, v: 10 },
        about: r.n,
        disabled: lacksPapers(r),
      });

/** Whether the client can have it, and when. */
function supply(r: Sku): readonly [text: string, tone: Tone] {
  const { qty, unit = 'шт.' } = r;
  if (lacksPapers(r)) return ['Нет действующей декларации', 'err'];
  return qty > 0 ? [`В наличии ${fmx(qty)} ${unit}`, 'ok'] : ['Под заказ, 14 дней', 'warn'];
}

function card(r: Sku): Markup {
  const { sku, n, price } = r;
  const [text, tone] = supply(r);
  return html`<article class="panel product"${data({ id: sku })}>
    <span class="photo" style="--hue:${hashStr(sku) % 360}">${ic(iconOf(r), 32)}</span>
    <div><b class="clamp">${n}</b><code class="muted">${sku}</code></div>
    <small class="dotted ${tone}">${text}</small>
    <div class="buy">
      <div><b class="num">${inFull(b2bPrice(r))}</b><s class="num muted">${inFull(price)}</s></div>
      ${cartControl(r, 'В корзину')}
    </div>
  </article>`;
}

/** What the client looks for, each product a card. */
function goods(all = products()): Body<Sku> {
  const wanted = S.clQ.trim().toLowerCase();
  const isWanted = ({ sku, n, cat }: Sku) =>
    (!S.clCat || cat === S.clCat) && `${n} ${sku}`.toLowerCase().includes(wanted);
  return longCards(all.filter(isWanted), card);
}

/** Draws the products in sight. */
export const drawGoods = (view: HTMLElement): void => drawRuns(view, goods());

function cartBar(): Markup | false {
  const lines = cartLines();
  return (
    lines.length > 0 &&
    html`<section class="panel cart" aria-label="Корзина">
      ${tile('cart', 'acc', 36)}
      <div class="grow"><b class="num">${count(lines.length, 'позиция', 'позиции', 'позиций')}, ${fmx(cartN(lines))} шт.</b><small class="muted">с учётом скидки ${CL.disc}%</small></div>
      <b class="value num">${inFull(cartSum(lines))}</b>
      ${createButton('b2b', 'Очистить', { icon: undefined, a: 'clCartClear' })}
      ${createButton('b2b', 'Оформить заказ', { icon: undefined, cls: 'pri', a: 'clCheckout', after: 'arrowr' })}
    </section>`
  );
}

/** Lets the client choose a category, or all of them. */
export const categories = (all: readonly Sku[], every: string): Markup =>
  chips([['', every], ...[...new Set(all.map(({ cat }) => cat))].map((cat) => [cat, cat] as const)], S.clCat, 'clCat');

export function catalog(): Markup {
  const all = products();
  const { items, frame } = goods(all);
  return html`<div class="toolbar">
      ${findHTML(S.clQ, 'Название или артикул', { in: 'clQ' }, 'Поиск по каталогу', S.clQ.trim() ? items.length : undefined)}
      ${categories(all, 'Все товары')}
    </div>
    <div class="shop">${items.length ? frame : empty('search', 'Ничего не нашли', 'Измените запрос или категорию')}${cartBar()}</div>`;
}

A.clQ = ({ value }: HTMLInputElement) => {
  S.clQ = value;
  refresh();
};

A.clCat = ({ dataset: { v = '' } }) => {
  S.clCat = v;
  refresh();
};
