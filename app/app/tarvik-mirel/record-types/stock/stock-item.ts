/*
 * Registers the stock item type: its form, list, card, actions and checks. One record is one
 * product in one warehouse, and records of the same product are tied together only by their name.
 * Much of the code guards that tie: isOwnName keeps a rename from taking another product's name,
 * twinOf keeps a warehouse from holding a product twice, and onUpdate carries a new name over to
 * the other warehouses. Moves and orders are handed to the functions of the neighbouring modules.
 */
import { isLow, PO, SKU_CAT, SKUS, type Sku, skuTone, WH } from '#data';
import { fmx, html, type Markup, money, named, pct, pill, toast } from '#kit';
import { ent, type FormState, lic, xGet } from '#records';
import { allItems } from './articles.ts';
import { xStockMove, xStockTransfer } from './movements.ts';
import { renameProduct } from './rename-product.ts';
import { orderGoods, orderItem, toOrder } from './reorder.ts';
import { stockAdvice, stockOverview } from './stock-overview.ts';

/**
 * Two letters, Latin or Cyrillic in either case, a hyphen and three to five digits: EL-1500
 * passes, EL-15 and ELX-1500 don't. The letter ё is listed apart because it lies outside the range
 * а-я.
 */
const ARTICLE = /^[a-zа-яё]{2}-\d{3,5}$/i;

/**
 * An item with enough stock gets a muted icon, so that the other tones stand out in the list.
 */
const lead = lic<Sku>((r) => (skuTone(r)[1] === 'ok' ? 'mute' : skuTone(r)[1]), 'box');

const isSame = (name: string, other: string): boolean => name.trim().toLowerCase() === other.trim().toLowerCase();

/** Goods find their place by name, so no item takes over that of another product. */
function isOwnName(name: string, _: Sku, { id }: FormState): string | undefined {
  // The saved record still has the old name. A new item has no saved record and passes, because it
  // may well be a known product in another warehouse; twinOf catches it if the warehouse is the
  // same. A change of case or outer spaces alone passes too. Any other name is compared with those
  // of the items in the trash as well.
  const known = xGet('sku', id);
  const other = known && !isSame(known.n, name) && allItems().find(({ n }) => isSame(n, name));
  return other ? `Так уже называется ${other.sku}` : undefined;
}

/** A warehouse keeps a product once. */
function twinOf({ n, wh }: Sku, { id }: FormState): Sku | undefined {
  // An item that stays in its warehouse isn't checked here, as isOwnName already looks after its
  // name. The search is for new items and for those that change warehouse: if Казань has a plaid
  // and Москва has one of the same name, the first can't move there without a message.
  if (xGet('sku', id)?.wh === wh) return;
  return allItems().find((item) => item.sku !== id && item.wh === wh && isSame(item.n, n));
}

/** Prices of goods matter to the rouble. */
const exact = (amount?: number): string => (amount === undefined ? '—' : money(amount, { full: true }));

/** The share of the price that is earned. */
const margin = ({ price, cost }: Sku): number => (price && cost ? 1 - cost / price : 0);

const quantity = (r: Sku): Markup =>
  html`<span class="num"><b class="${isLow(r) && 'toned err'}">${fmx(r.qty, 2)}</b> <span class="muted">${r.unit}</span></span>`;

ent<Sku>({
  type: 'sku',
  one: 'Товар',
  many: 'Товары',
  acc: 'товар',
  forms: ['товар', 'товара', 'товаров'],
  g: 'm',
  icon: 'box',
  route: 'erp',
  tab: 'inventory',

  rows: () => SKUS,
  key: 'sku',
  tk: 'n',
  sub: (r) => `${r.sku} · ${r.cat} · склад ${r.wh}`,
  lead,

  fields: [
    {
      k: 'sku',
      l: 'Артикул',
      req: true,
      max: 20,
      uniq: true,
      ph: 'EL-1500',
      check: (v) => (ARTICLE.test(v) ? undefined : 'Формат: две буквы, дефис и цифры, например EL-1500'),
    },
    { k: 'n', l: 'Название', req: true, max: 120, w: 2, check: isOwnName },
    { k: 'cat', l: 'Категория', t: 'select', opts: SKU_CAT, req: true, def: 'Электроника' },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, req: true, def: 'Москва' },
    { k: 'qty', l: 'Остаток', t: 'number', min: 0, def: 0, f: true, short: (left, { n }) => `${n}: на складе только ${fmx(left, 2)}` },
    { k: 'min', l: 'Минимальный остаток', t: 'number', min: 0, def: 10, f: true, hint: 'Ниже этого уровня Mirel предложит заказ' },
    { k: 'price', l: 'Цена продажи', t: 'money', req: true, min: 0, f: true, sum: false, fmt: exact },
    { k: 'cost', l: 'Себестоимость', t: 'money', min: 0, sum: false, fmt: exact },
    { k: 'sup', l: 'Поставщик', t: 'ref', ref: 'supplier', vkey: 'n', create: true },
    { k: 'unit', l: 'Единица', t: 'select', opts: ['шт.', 'кг', 'л', 'уп.', 'компл.'], def: 'шт.', adv: true },
    {
      k: 'bar',
      l: 'Штрихкод',
      max: 14,
      adv: true,
      check: (v) => (/^\d{8,14}$/.test(v) ? undefined : 'От 8 до 14 цифр'),
    },
    { k: 'sold', l: 'Продаж в день', t: 'number', ro: true, form: false },
  ],

  searchPh: 'Артикул, название или поставщик',
  cols: [
    { k: 'n', w: 272, r: (r) => named(lead(r, 30), r.n, `${r.sku}, ${r.cat}`) },
    // The tab with this list is called "Склад".
    { k: 'wh', l: 'На складе' },
    { k: 'qty', r: quantity },
    { k: 'min', l: 'Минимум', w: 80 },
    { k: 'has', l: 'Наличие', w: 144, r: (r) => pill(...skuTone(r)), sv: (r) => ['err', 'warn', 'ok'].indexOf(skuTone(r)[1]) },
    { k: 'price', l: 'Цена', w: 104 },
    { k: 'margin', l: 'Маржа', w: 76, num: true, r: (r) => (margin(r) ? pct(margin(r) * 100, 0, false) : '—'), sv: margin },
    { k: 'sup', w: 128 },
    { k: 'cost', hide: true },
    { k: 'bar', hide: true },
  ],
  sort: { k: 'has', dir: 'asc' },
  views: [
    { id: 'low', l: 'Мало', icon: 'alert', f: (r) => r.qty > 0 && isLow(r) },
    { id: 'out', l: 'Нет в наличии', f: (r) => r.qty === 0 },
    { id: 'alm', l: 'Склад Москва', f: (r) => r.wh === 'Москва' },
  ],
  bulk: [{ l: 'Заказать', icon: 'truck', run: orderGoods }],
  card: (r) => html`
    ${named(lead(r, 36), r.n, r.sku)}
    <div class="row"><span class="grow">${quantity(r)}</span>${pill(...skuTone(r))}</div>
    <div class="row"><b class="num grow">${exact(r.price)}</b><span class="muted">${r.wh}</span></div>`,

  acts: [
    { l: 'Заказать у поставщика', icon: 'truck', makes: 'po', cls: 'pri', primary: true, when: (r) => r.qty < 1.5 * r.min, run: orderItem },
    { l: 'Оприходовать', icon: 'plus', primary: true, run: (r) => xStockMove(r, 1) },
    { l: 'Списать', icon: 'minus', run: (r) => xStockMove(r, -1) },
    { l: 'Переместить на другой склад', icon: 'arrowlr', run: xStockTransfer },
    {
      l: 'Печать этикеток',
      icon: 'tag',
      perm: 'view',
      when: (r) => !!r.bar,
      run: (r) => toast(`Этикетки со штрихкодом ${r.bar} отправлены на принтер склада ${r.wh}`, 'info'),
    },
  ],

  prep(r) {
    // A missing number becomes 0 before it is used. The view of items that are out of stock tests
    // for exactly 0, so an undefined quantity would not show up there.
    for (const k of ['qty', 'min'] as const) r[k] ||= 0;
  },
  check(r, form) {
    const { cost, price } = r;
    const twin = r.n ? twinOf(r, form) : undefined;
    // Each key is the field to which its message belongs. A condition that fails spreads nothing,
    // so an empty object means that there is nothing to say. A cost equal to the price passes, and
    // so does a cost or price of 0.
    return {
      ...(cost && price && cost > price && { cost: 'Себестоимость больше цены: продажа будет в убыток' }),
      ...(twin && { wh: `Этот товар там уже есть: ${twin.sku}` }),
    };
  },

  onUpdate(r, changes, options) {
    const name = changes.find(({ k }) => k === 'n');
    // The item itself already has the new name, so the old one has to come from the change.
    // renameProduct uses it to find the same product in other warehouses, and the options let it
    // tell an undo from an ordinary rename.
    if (name) renameProduct(r, String(name.from), r.n, options);
  },

  overview: stockOverview,
  mirel: stockAdvice,
  // Orders are matched by name, so those for the same product in other warehouses are listed too.
  // A new order takes its quantity from toOrder: with 5 left and a minimum of 20 it is 35, and it
  // is never below 10. Its price is overridden: where the cost is unknown, the line gets 0 and not
  // the share of the selling price that toOrder would assume.
  related: (r) => [
    {
      t: 'po',
      l: 'Заказы поставщику',
      rows: PO.filter(({ lines }) => lines.some(({ n }) => n === r.n)),
      add: { sup: r.sup, wh: r.wh, lines: [{ ...toOrder(r), p: r.cost ?? 0 }] },
    },
  ],

  ev: 'ops',
  // A copy is another product, of which there is none yet.
  anew: ['qty', 'bar'],
  file: 'товары',
  dupKey: 'sku',
  sample: () => [
    {
      sku: 'EL-1500',
      n: 'Колонка портативная Beat',
      cat: 'Электроника',
      wh: 'Москва',
      qty: 80,
      min: 40,
      price: 7990,
      cost: 4400,
      sup: 'Shenzhen Vorael',
    },
    {
      sku: 'HM-2300',
      n: 'Плед шерстяной, 140 × 200 см',
      cat: 'Дом',
      wh: 'Казань',
      qty: 35,
      min: 20,
      price: 5490,
      cost: 2900,
      sup: 'Kitchen Pro',
    },
  ],
  // The cut at 120 characters matches the longest name that the field accepts.
  ai: ({ first, amount }) => ({ n: first.slice(0, 120), price: amount }),
});
