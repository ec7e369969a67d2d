/*
 * Edits the lines of an invoice or order, each with a name, a quantity and a price. While a form
 * is open its inputs are the only state: `typedLines` reads them, both for `read` and for the sums
 * that `follow` writes. `typed` fills in prices from the stock list. Where the field's `price` is
 * a function, that function sets them and the inputs are readonly. `tidy` drops blank lines, and
 * `check` names the first wrong one.
 */
import { type LineItem, lineSum, SKUS, type Sku, TAX, xLinesNet } from '#data';
import {
  $,
  $$,
  btn,
  count,
  fmx,
  groupBy,
  html,
  ibtn,
  type Markup,
  money,
  parseMoney,
  place,
  rub,
  tableHTML,
} from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { attempt } from '../../engine/attempt.ts';
import { about } from '../about.ts';
import type { Kind } from '../kind.ts';
import { xLinesTotHTML, xVatInfo } from '../line-totals.ts';
import { LARGEST, shownNum, typedNum } from './numbers.ts';

/**
 * The keys are what a field's `price` may say. A field that says nothing, or has a function there,
 * gets the heading for `gross`.
 */
const PRICE = { gross: 'Цена, ₽', net: 'Цена без НДС, ₽', cost: 'Цена закупки, ₽' };

/** The stock list, in which each warehouse that keeps a product has an item of that name, with every name once. */
const products = () => [...groupBy(SKUS, ({ n }) => n).values()].map(([sku]) => sku);

/** What tells the price of a name, where nobody types it. */
const setPrice = ({ price }: AnyField) => (typeof price === 'function' ? price : undefined);

/** The price that a line of the field takes over from the stock list. */
function stockPrice({ n, price, cost }: Sku, f: AnyField, vat = TAX.docVat()): number {
  // The field's own function comes first, and the list price stands in where it knows none. A
  // missing purchase price falls back to the list price, too.
  const set = setPrice(f);
  if (set) return set(n) ?? price;
  if (f.price === 'cost') return cost ?? price;
  return f.price === 'net' ? TAX.net(price, vat) : price;
}

/**
 * The sum is left empty here; `follow` fills it in.
 */
const rowHTML = (
  { n, q, p }: LineItem,
  i: number,
  price: string,
  isSet: boolean,
  catalogue: Markup | false | undefined,
): Markup => html`<div class="row" role="group" aria-label="Строка ${i + 1}">
  <input class="inp" data-part="n" value="${n}" aria-label="Наименование" placeholder="Товар или услуга" autocomplete="off" ${catalogue}>
  <input class="inp num" data-part="q" value="${shownNum(q)}" aria-label="Количество" inputmode="decimal" autocomplete="off">
  <input class="inp num" data-part="p" value="${shownNum(p)}" aria-label="${price}" inputmode="decimal" autocomplete="off" placeholder="0"${isSet && html` readonly tabindex="-1"`}>
  <output class="num" aria-label="Сумма"></output>
  ${ibtn('x', 'xRowDel', 'Удалить строку', { s: 14, data: { i }, attrs: html`tabindex="-1"` })}
</div>`;

/** A line that nothing has been entered in. */
export const newLine = (): LineItem => ({ n: '', q: 1 }) as LineItem;

/**
 * Every row needs an input for `n`, `q` and `p`. The article has none, which is why `withArticles`
 * looks it up anew.
 */
const part = (row: HTMLElement, key: keyof LineItem) => $<HTMLInputElement>(`[data-part=${key}]`, row)!;

const typedLines = (control: HTMLElement): LineItem[] =>
  $$('.row', control).map((row) => ({
    n: part(row, 'n').value.trim(),
    q: typedNum(part(row, 'q').value) as number,
    p: typedNum(part(row, 'p').value, parseMoney) as number,
  }));

/** The same lines with their articles, where the stock list has such goods. */
const withArticles = (items: LineItem[]): LineItem[] =>
  items.map((item) => {
    // Names have to match exactly, and the first item of that name gives its article, whichever
    // warehouse it is in. A line that was renamed to something unknown ends up without one.
    const sku = SKUS.find(({ n }) => n === item.n)?.sku;
    return sku ? { ...item, sku } : item;
  });

/** The lines of an invoice or order. */
export const lines: Kind<LineItem[]> = {
  wide: true,
  plain: (items) =>
    `${count(items.length, 'позиция', 'позиции', 'позиций')} на ${money(xLinesNet(items), { full: true })}`,
  show: (items) =>
    tableHTML(
      [
        { l: 'Позиция', k: 'n' },
        { l: 'Кол-во', num: true, r: ({ q }) => fmx(q, 6) },
        { l: 'Цена', num: true, r: ({ p }) => rub(p) },
        { l: 'Сумма', num: true, r: (item) => rub(lineSum(item)) },
      ],
      items,
      { cls: 'dense' },
    ),
  edit(items, f, { id }) {
    // This has to be the same text as the `id` of the `datalist` below, or the input finds no
    // suggestions.
    const catalogue = f.cat && html`list="${id}-${f.cat}"`;
    const set = setPrice(f);
    const price = PRICE[typeof f.price === 'string' ? f.price : 'gross'];
    // Asked once here and handed to `stockPrice`, which would otherwise ask again for every
    // product.
    const vat = TAX.docVat();
    return html`<div class="items" role="group" ${about(f, id)}>
      <div class="head"><span>Наименование</span><span>Кол-во</span><span>${price}</span><span>Сумма</span></div>
      ${(items?.length ? items : [newLine()]).map((item, i) => rowHTML(set ? { ...item, p: set(item.n)! } : item, i, price, !!set, catalogue))}
      <div class="foot">${btn('Позиция', { icon: 'plus', is: 14, cls: 'sm', a: 'xLineAdd' })}<span class="total num"></span></div>
      ${
        catalogue &&
        html`<datalist id="${id}-${f.cat}">${products().map((sku) => html`<option value="${sku.n}">${sku.sku} · ${rub(stockPrice(sku, f, vat))}</option>`)}</datalist>`
      }
    </div>`;
  },
  read: (control) => withArticles(typedLines(control)),
  typed(control, f) {
    if (!f.cat) return;
    const set = setPrice(f);
    for (const row of $$('.row', control)) {
      const price = part(row, 'p');
      const name = part(row, 'n').value.trim();
      // Fills in only a price that is empty or 0, so one that somebody has typed survives a change
      // of the name. A set price is written anew each time instead.
      const sku = !set && !typedNum(price.value, parseMoney) && SKUS.find(({ n }) => n === name);
      if (set) price.value = shownNum(set(name));
      else if (sku) price.value = shownNum(stockPrice(sku, f));
    }
  },
  follow(control, r, type) {
    // Blank rows are kept in `typedLines`, so the sum at each position belongs to the line at the
    // same position.
    const items = typedLines(control);
    $$('.row output', control).forEach((el, i) => {
      el.textContent = rub(lineSum(items[i]));
    });
    // The rate may hang on something that isn't entered yet.
    const [vat, included] = attempt(() => xVatInfo(type, r)) ?? [undefined, false];
    // If the rate can't be told yet, the total is still drawn, with no rate and as if no tax were
    // included.
    place($('.total', control)!, xLinesTotHTML(items, vat, included));
  },
  none: () => [],
  // The quantity doesn't count, as a new line starts with 1. A price of 0 is an entry and keeps
  // the line.
  tidy: (items) => items.filter(({ n, p }) => n || p != null),
  missing: 'Добавьте хотя бы одну позицию',
  check(items, f) {
    const set = setPrice(f);
    // Both comparisons are negated on purpose of their outcome: a missing or unreadable number
    // makes them false, so it counts as wrong. A price of 0 passes, a quantity of 0 doesn't. With
    // a function for prices, a name that it knows no price for is wrong as well.
    const wrong = items.findIndex((item) => !item.n || !(item.q > 0) || !((set ? set(item.n) : item.p)! >= 0));
    // Reached with every line in order. Quantities are held to the limit along with the total,
    // since a huge quantity at a price of 0 adds nothing to it.
    if (wrong < 0)
      return Math.max(xLinesNet(items), ...items.map(({ q }) => q)) > LARGEST
        ? `Не больше ${rub(LARGEST)} за все позиции`
        : undefined;
    // People count rows from one: index 2 is reported as "Строка 3".
    return set
      ? `Строка ${wrong + 1}: выберите товар из каталога и укажите количество больше нуля`
      : `Строка ${wrong + 1}: укажите наименование, количество больше нуля и цену`;
  },
};
