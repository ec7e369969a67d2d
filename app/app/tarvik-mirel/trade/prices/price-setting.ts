/*
 * Describes the record that sets new prices for the goods of a category. On creation `prep` works
 * out the old and the new price of each product into `items`. The record then goes from draft to
 * approved, and `askToApply` takes it to done, where `after` writes the prices to the goods if the
 * type is the retail one. For other types it changes no goods, since their prices follow from the
 * rules of the types.
 */
import {
  ME,
  type PriceChange,
  type PriceSetting,
  PSET_ST,
  PSETS,
  priceType,
  priceTypeName,
  products,
  ptPrice,
  RETAIL,
  SKU_CAT,
  type Sku,
  withMarkup,
} from '#data';
import {
  type Column,
  confirmBox,
  count,
  dateStr,
  fmtD,
  html,
  inFull,
  type Markup,
  named,
  percentOf,
  signed,
  toast,
} from '#kit';
import { drawTables, ent, lic, longTable, xAudit, xGet, xSetStatus } from '#records';
import { applyPrices, isRetail, outdated } from './apply.ts';
import { inUse } from './price-type.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    pset: PriceSetting;
  }
}

const REASONS = [
  'Изменились закупочные цены',
  'Курс USD вырос до 98 ₽',
  'Плановая переоценка',
  'Акция',
  'Комиссия Wildberries выросла до 24%',
  'Новая коллекция',
];

/** Where prices change, by the id of their type. Those of all others are for wholesale clients. */
const WHERE: Record<string, string | undefined> = {
  [RETAIL]: 'на кассах, сайте и в приложении',
  'PT-3': 'в Wildberries и Ozon',
};

const goods = ({ items }: PriceSetting): string => count(items.length, 'товар', 'товара', 'товаров');

/** What a new setting is worked out from, and doesn't keep. */
const FOR_PRICES = { createOnly: true, col: false, grp: false, csv: false } as const;

/** What was approved stands still. */
const isApproved = ({ st }: PriceSetting): boolean => st !== 'draft';

const lead = lic<PriceSetting>(({ st }) => (st === 'done' ? 'ok' : st === 'appr' ? 'acc' : 'warn'), 'percent');

/**
 * The change is reckoned from the old price: from 1000 to 1030 it is 3 percent. A product that is
 * no longer found shows its article instead of its name.
 */
const COLUMNS: Column<PriceChange>[] = [
  { l: 'Товар', r: ({ sku }) => xGet('sku', sku)?.n ?? sku },
  { l: 'Было', num: true, r: ({ old }) => inFull(old), w: 112 },
  { l: 'Стало', num: true, r: ({ nw }) => html`<b>${inFull(nw)}</b>`, w: 112 },
  { l: 'Изменение', num: true, r: ({ old, nw }) => signed(percentOf(nw - old, old)), w: 96 },
];

/** A category may hold thousands of goods. Their rows are drawn once the record panel has its place for them. */
function pricesTable(items: readonly PriceChange[]): Markup {
  // The markup returned below isn't on the page yet. A microtask runs after the current
  // synchronous code, so the caller can put the table in its place first; a direct call would come
  // too early to find it.
  queueMicrotask(drawTables);
  return longTable('new-prices', COLUMNS, items, { cls: 'dense', maxh: 400 });
}

/** The prices of products after a change by so many percent. */
const revalued = (goods: readonly Sku[], pt: string, percent: number): PriceChange[] =>
  goods.map((item) => {
    // The old price is that of the setting's own type, and the percent is added to it: 1000 with 3
    // percent makes 1030 before the rounding of the type. It is kept in the item, because
    // `outdated` later compares it with the price in force.
    const old = ptPrice(item, pt);
    return { sku: item.sku, old, nw: withMarkup(old, percent, priceType(pt)?.round) };
  });

ent<PriceSetting>({
  type: 'pset',
  one: 'Установка цен',
  many: 'Установки цен',
  acc: 'установку цен',
  forms: ['установка цен', 'установки цен', 'установок цен'],
  icon: 'percent',
  route: 'trade',
  tab: 'prices',

  rows: () => PSETS,
  newId: 'УЦ-',
  title: (r) => `Установка цен ${r.id}: ${r.pt}`,
  sub: (r) => `${fmtD(r.date, { rel: true })} · ${r.reason} · ${goods(r)}`,
  lead,
  owner: (r) => r.who,
  blank: { st: 'draft' },

  fields: [
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0), fixed: isApproved },
    // The prices were worked out for this type.
    {
      k: 'pt',
      l: 'Вид цены',
      t: 'select',
      ref: 'ptype',
      vkey: 'n',
      // The record holds the name of the type, not its id, so code that needs the id goes through
      // `priceType`.
      opts: () => inUse().map(({ n }) => n),
      def: () => priceTypeName(RETAIL),
      req: true,
      fixed: true,
    },
    { k: 'reason', l: 'Основание', t: 'select', opts: REASONS, def: 'Плановая переоценка', fixed: isApproved },
    {
      k: 'items',
      l: 'Товаров',
      ref: 'sku',
      items: true,
      form: false,
      detail: false,
      // The export has the number of goods in place of the list.
      csv: ({ length }) => String(length),
      imp: false,
      nolog: true,
    },
    {
      k: 'pct',
      l: 'Изменение на, %',
      t: 'number',
      def: 3,
      req: true,
      min: -99,
      ...FOR_PRICES,
      hint: 'Mirel пересчитает цены выбранной категории с округлением вида цены',
    },
    { k: 'cat', l: 'Категория', t: 'select', opts: SKU_CAT, def: SKU_CAT[0], ...FOR_PRICES },
    { k: 'who', l: 'Ответственный', t: 'user', def: () => ME.name, fixed: isApproved },
    { k: 'st', l: 'Статус', t: 'select', opts: PSET_ST, def: 'draft', ro: true },
  ],

  cols: [
    { k: 'id', l: 'Установка', w: 304, r: (r) => named(lead(r, 30), `${r.id}, ${r.pt}`, r.reason) },
    'date',
    { k: 'items', num: true, r: (r) => r.items.length, sv: (r) => r.items.length },
    'who',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },
  filters: ['pt', 'reason', 'who', 'st'],

  status: {
    k: 'st',
    hideField: true,
    next: { draft: ['appr'], appr: ['draft'] },
    // `quiet` silences the messages only: the audit entry and the new prices come about all the
    // same. For a retail setting this returns the function from `applyPrices` that puts the former
    // prices back where nobody has changed them since.
    after(r, to, _, quiet) {
      if (to === 'appr' && !quiet) toast('Установка цен утверждена, применить можно сразу или по расписанию');
      if (to !== 'done') return;
      xAudit('Применил установку цен', `${r.id}, ${r.pt}`);
      if (!quiet) toast('Цены применены, ценники отправлены на печать в магазины');
      return isRetail(r) && applyPrices(r);
    },
  },
  acts: [
    { l: 'Утвердить', icon: 'check2', cls: 'pri', primary: true, to: 'appr' },
    { l: 'Применить цены', icon: 'tag', cls: 'pri', primary: true, when: (r) => r.st === 'appr', run: askToApply },
  ],

  prep(r, mode) {
    // These defaults repeat those of the fields `cat` and `pct`, for a record that comes without
    // the values. Change them together.
    const { cat = SKU_CAT[0], pct = 3 } = r;
    // A new record that already brings items keeps them. Later edits don't reckon anew, so
    // approved figures stay as people saw them.
    if (mode === 'create' && !r.items?.length)
      r.items = revalued(
        products().filter((item) => item.cat === cat),
        r.pt,
        pct,
      );
    // Deleted in every mode, not just on creation, so that no record that passes through here
    // keeps them.
    delete r.pct;
    delete r.cat;
  },

  overview: ({ items }) => pricesTable(items),
  mirel: (r) =>
    !isRetail(r) &&
    `прайс-лист считает цены вида «${r.pt}» по его правилу. Чтобы они изменились и там, поправьте наценку в карточке вида цены.`,

  began: 'date',
  dupForm: true,
  file: 'установки-цен',
});

function askToApply(r: PriceSetting): void {
  // `WHERE` goes by id, while the record has a name. A type that isn't found or isn't listed there
  // gets the wording for wholesale clients.
  const where = WHERE[priceType(r.pt)?.id ?? ''] ?? 'в B2B-кабинете и прайс-листах';
  // Stays 0 for types other than retail. A product counts if its price has moved since the
  // calculation, say from 1000 to 1100; one that is no longer found doesn't.
  const others = outdated(r);
  confirmBox({
    title: 'Применить новые цены?',
    text: html`Вид цены «${r.pt}», ${goods(r)}. Цены обновятся ${where} в течение 5 минут, ценники уйдут на печать.${
      others > 0 &&
      ` Цену ${count(others, 'товара', 'товаров', 'товаров')} уже изменили после расчёта: её заменит цена из установки.`
    }`,
    ok: 'Применить',
    // `status.next` lists no step to "done", so this confirmation is the way there. Setting the
    // status calls for `after`, which does the actual work.
    onOk: () => xSetStatus('pset', r.id, 'done'),
  });
}
