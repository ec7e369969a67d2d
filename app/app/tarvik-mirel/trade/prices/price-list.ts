/*
 * Shows the goods with their prices of one chosen price type, and lets people save that list as a
 * document or announce it to clients. The chosen type, the category and the search text live in
 * module variables: the handlers on `A` change them and then call `refresh`, and `priceList` reads
 * them when it draws. The search narrows only what is on the screen, while the saved file follows
 * the type and the category alone.
 */
import {
  AGREES,
  ALL_BUYERS,
  isLow,
  isSaleTerms,
  type PriceType,
  PURCHASE,
  products,
  ptPrice,
  type Sku,
  TAX,
  WHOLESALE,
} from '#data';
import {
  $,
  A,
  btn,
  type Column,
  count,
  dateStr,
  eachUser,
  empty,
  findHTML,
  fmtD,
  fmx,
  html,
  inFull,
  type Markup,
  type Piece,
  panel,
  sel,
  toast,
} from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { changeButton, guardChange, longTable, saveFile } from '#records';
import { refresh } from '#shell';
import { inUse } from './price-type.ts';

/** The id of the price type whose price list is shown, the category, none for all goods, and what is looked for there. */
let type: string;
let category: string;
let query: string;

eachUser(() => {
  [type, category, query] = [WHOLESALE, '', ''];
});

/** What the goods are bought for concerns no client. */
const offered = (): PriceType[] => inUse().filter(({ id }) => id !== PURCHASE);

/**
 * The id in `type` may belong to a price type that is no longer in use, so the first one offered
 * stands in for it. This needs at least one offered type.
 */
const chosen = (): PriceType => offered().find(({ id }) => id === type) ?? offered()[0];

const goods = (): Sku[] => products().filter(({ cat }) => !category || cat === category);

/** The goods that have the text in their names or articles. The list that is saved has all of them. */
const found = (text: string): Sku[] => goods().filter(({ sku, n }) => `${sku} ${n}`.toLowerCase().includes(text));

function list(items: readonly Sku[]): Markup {
  const { n } = chosen();
  const columns: Column<Sku>[] = [
    { l: 'Артикул', r: ({ sku }) => html`<code>${sku}</code>`, w: 104 },
    { l: 'Товар', r: ({ n }) => html`<div class="clamp">${n}</div>` },
    { l: 'Цена', num: true, r: (item) => html`<b>${inFull(ptPrice(item, n))}</b>`, w: 120 },
    {
      l: 'Остаток',
      num: true,
      r: (item) => html`<span class="${isLow(item) && 'toned err'}">${fmx(item.qty, 2)}</span>`,
      w: 88,
    },
  ];
  return longTable('price-list', columns, items, { maxh: 452 });
}

export function priceList(): Piece {
  // Has to come before `chosen` is called, which finds nothing to return when no type is offered.
  if (!offered().length) return;
  // Taken from all products and not from `goods()`, or else choosing one category would remove the
  // others from the select.
  const categories = [...new Set(products().map(({ cat }) => cat))];
  const types = offered().map(({ id, n }) => [id, n] as const);
  // `found` lowers only the text of the goods, so the query has to be lowered here. The field gets
  // `query` itself back and keeps the capitals and spaces that were typed.
  const wanted = query.trim().toLowerCase();
  const items = found(wanted);
  // An empty list has two causes: with a search text nothing matched, without one the category has
  // no goods. The number of hits is passed on only during a search.
  return panel(
    'Прайс-лист',
    html`<div class="toolbar">
        ${findHTML(query, 'Товар или артикул', { in: 'plFind' }, 'Поиск в прайс-листе', wanted ? items.length : undefined)}
        ${sel('plPt', types, chosen().id, html`aria-label="Вид цены" data-ch="plType"`)}
        ${sel('plCat', [['', 'Все категории'], ...categories], category, html`aria-label="Категория" data-ch="plCategory"`)}
      </div>
      ${items.length ? list(items) : wanted ? empty('search', 'Ничего не найдено', 'Измените запрос') : empty('tag', 'Товаров нет')}`,
    {
      cls: 'c7',
      flush: true,
      acts: html`${btn('Скачать', { icon: 'download', cls: 'sm', a: 'plSave' })}${changeButton('trade', 'Разослать клиентам', { icon: 'send', cls: 'sm', a: 'plSend' })}`,
    },
  );
}

/** Other goods begin at the first. */
const toFirst = () => $('.tw:has(#price-list)')?.scrollTo(0, 0);

A.plType = ({ value }: HTMLSelectElement) => {
  type = value;
  refresh();
};

A.plCategory = ({ value }: HTMLSelectElement) => {
  category = value;
  toFirst();
  refresh();
};

A.plFind = ({ value }: HTMLInputElement) => {
  query = value;
  toFirst();
  refresh();
};

A.plSave = () => {
  const { n, vat } = chosen();
  // The rate is named only if prices of this type include VAT and the rate is above nothing. Text
  // that is no number becomes NaN, which counts as false too and gives "без НДС".
  const rate = Number(TAX.vatOfBiz('retail'));
  const facts = [
    ['Дата', fmtD(dateStr(0))],
    ['Цены', vat && rate ? `с НДС ${rate}%` : 'без НДС'],
    ['Условия', 'по соглашению'],
  ] as const;
  const lines = goods().map((item) => ({ n: `${item.sku} ${item.n}`, q: 1, p: ptPrice(item, n) }));
  const title = `Прайс-лист Tarvik Retail: ${[n, category].filter(Boolean).join(', ')}`;
  saveFile(`Прайс-лист_${n}.html`, xDocHTML(title, facts, lines));
};

/** How many clients buy at prices of the type of that name. */
const buyers = (name: string): number =>
  new Set(AGREES.filter((r) => r.pt === name && r.cp !== ALL_BUYERS && isSaleTerms(r)).map(({ cp }) => cp)).size;

A.plSend = () => {
  if (!guardChange('trade')) return;
  const { n } = chosen();
  // A client with several agreements counts once, and agreements for all buyers are left out. A
  // type that only those use gives 0, and so the second message.
  const size = buyers(n);
  if (size)
    toast(
      `Прайс-лист «${n}» отправлен ${count(size, 'клиенту', 'клиентам', 'клиентам')} с этим видом цены: в ЭДО и в B2B-кабинет`,
    );
  else toast(`По виду цены «${n}» сейчас не покупает ни один клиент: отправлять некому`, 'info');
};
