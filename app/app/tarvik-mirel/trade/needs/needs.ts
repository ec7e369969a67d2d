/*
 * Shows how long the stock lasts and what to order, and lets the user choose which needs become
 * orders. `trNeeds` supplies the rows for the figures, the table and the total of what is ticked.
 * The checkboxes change only `skipped`, and `A.needOrder` passes what is left to `orderNeeds`.
 * Each handler ends with `refresh`, since ticks and totals are worked out while drawing.
 */
import {
  A,
  type Column,
  count,
  data,
  eachUser,
  empty,
  fmx,
  html,
  kpi,
  type Markup,
  money,
  panel,
  plural,
  sum,
} from '#kit';
import { can, forViewers, longTable, opens } from '#records';
import { refresh } from '#shell';
import { costOf, type Need, trNeeds } from './needed.ts';
import { orderNeeds } from './order.ts';

/** The articles that aren't to be ordered this time. */
let skipped: Set<string>;
eachUser(() => {
  skipped = new Set();
});

/** Nothing is ordered without a supplier. */
const canOrder = ({ item, need }: Need): boolean => need > 0 && !!item.sup;
/**
 * Only exclusions are kept, so an item that newly needs ordering starts out ticked.
 */
const isChosen = (need: Need): boolean => canOrder(need) && !skipped.has(need.item.sku);

function figures(needs: readonly Need[]): Markup {
  // Items without a supplier count here although they can't be ticked, so this sum may exceed the
  // one that `chosen` shows.
  const missing = needs.filter(({ need }) => need);
  // Capped at 120 days, so that goods that hardly sell don't distort the average: covers of 10, 20
  // and 900 days give 50 rather than 310. With no items at all, the divisor below becomes 1 and
  // the average 0.
  const days = sum(needs.map(({ cover }) => Math.min(cover, 120)));
  const urgent = needs.filter(({ cover }) => cover < 7).length;
  return html`<div class="kpis">
    ${kpi({ label: 'Закончатся за 7 дней', value: urgent, dl: plural(urgent, 'позиция', 'позиции', 'позиций'), icon: 'alert' })}
    ${kpi({ label: 'Нужно заказать', value: missing.length, dl: money(costOf(missing)), icon: 'cart' })}
    ${kpi({ label: 'В пути', value: sum(needs.map(({ coming }) => coming)), dl: 'единиц по заказам', icon: 'truck' })}
    ${kpi({ label: 'Запас в среднем', value: `${Math.round(days / (needs.length || 1))} дн.`, icon: 'box' })}
  </div>`;
}

/**
 * `action` names the handler in `A`. The box in the table head has no `id`, as it stands for all
 * rows.
 */
const tick = (label: string, on: boolean, action: string, id?: string): Markup =>
  html`<input type="checkbox" aria-label="${label}"${data({ ch: action, id })}${on && html` checked`}>`;

/**
 * 6 days are red, 7 to 20 have no tone, and 21 or more are green. The lower limit is the one
 * `figures` uses for urgent items. 365 days are still written as a number, 366 as more than a
 * year.
 */
function lasts({ cover }: Need): Markup {
  const tone = cover < 7 ? 'toned err' : cover >= 21 && 'toned ok';
  return html`<b class="${tone}">${cover > 365 ? 'больше года' : `${fmx(cover)} дн.`}</b>`;
}

const supplier = ({ item: { sup } }: Need): Markup =>
  sup ? html`<span class="clamp">${sup}</span>` : html`<span class="toned warn">Не указан</span>`;

const product = (need: Need): Markup => {
  const { sku, n, wh } = need.item;
  return html`<button type="button" class="link clamp"${data(opens('sku', sku))}><b>${n}</b></button>
    <small>${sku}, ${wh}</small><small class="folded">${supplier(need)}</small>`;
};

const COLUMNS: Column<Need>[] = [
  { l: 'Товар', r: product },
  { l: 'Поставщик', r: supplier, w: 152, cls: 'extra' },
  { l: 'Остаток', r: ({ item }) => fmx(item.qty, 2), num: true, w: 80 },
  {
    l: 'В пути',
    r: ({ coming, drafted }) =>
      html`${coming ? fmx(coming, 2) : '—'}${drafted > 0 && html`<small>в черновиках ${fmx(drafted, 2)}</small>`}`,
    num: true,
    w: 132,
  },
  { l: 'Продажи в день', r: ({ day }) => fmx(day), num: true, w: 92 },
  { l: 'Хватит на', r: lasts, num: true, w: 96 },
  { l: 'Срок поставки', r: ({ lead }) => `${lead} дн.`, num: true, w: 96, cls: 'extra' },
  {
    l: 'Заказать',
    r: ({ need }) => (need ? html`<b>${fmx(need)}</b>` : html`<span class="muted">не нужно</span>`),
    num: true,
    w: 96,
  },
];

function table(needs: readonly Need[]): Markup {
  // The box in the head looks only at rows that can be ordered. `every` is true for an empty list,
  // so `some` keeps the box unticked when there is nothing to order.
  const open = needs.filter(canOrder);
  const ticks: Column<Need> = {
    l: tick('Заказать всё', open.some(isChosen) && open.every(isChosen), 'needAll'),
    r: (need) => canOrder(need) && tick(`Заказать ${need.item.n}`, isChosen(need), 'needTog', need.item.sku),
    w: 44,
  };
  // The ticks are only for those who may create orders; `orderNeeds` checks the same right again.
  return longTable('needs', can('po', 'create') ? [ticks, ...COLUMNS] : COLUMNS, needs, { cls: 'pinned roomy' });
}

/** How many items are ticked, and what they cost. */
function chosen(needs: readonly Need[]): Markup {
  const all = needs.filter(isChosen);
  return html`<span role="status">Выбрано ${count(all.length, 'позиция', 'позиции', 'позиций')} на ${money(costOf(all))}</span>`;
}

export const needs = forViewers('sku', () => {
  const all = trNeeds();
  return html`${figures(all)}${
    all.length
      ? panel('Товары', table(all), { sub: can('po', 'create') && chosen(all), flush: true })
      : panel(null, empty('box', 'Товаров пока нет', 'Здесь появится, что и сколько заказать'))
  }`;
});

A.needTog = ({ checked, dataset: { id = '' } }: HTMLInputElement) => {
  if (checked) skipped.delete(id);
  else skipped.add(id);
  refresh();
};

// Unticking skips all articles, also those with nothing to order now: should they need ordering
// while the set lasts, they stay unticked.
A.needAll = ({ checked }: HTMLInputElement) => {
  skipped = new Set(checked ? [] : trNeeds().map(({ item }) => item.sku));
  refresh();
};

// `orderNeeds` returns false when the right is missing or nothing is ticked, and then the user's
// choice stays as it was. It is forgotten only once drafts have been made.
A.needOrder = () => {
  if (orderNeeds(trNeeds().filter(isChosen))) skipped.clear();
  refresh();
};
