/*
 * Compares the businesses in a sortable table, a ranking by margin and a split of revenue. All
 * three read `xBusinesses()` for themselves. Clicking a table row fires the `openBiz` action,
 * which is registered in `card.ts`.
 */
import { type Biz, HREV } from '#data';
import {
  bizTileOf,
  type Column,
  data,
  hbars,
  html,
  type Markup,
  money,
  named,
  panel,
  shares,
  sparkSVG,
  tableHTML,
} from '#kit';
import { health } from '#record-types/business-health.ts';
import { xBusinesses } from '#records';
import { FIGURES, percent, perHead } from './figures.ts';
import { BIZ_REV12 } from './revenue.ts';

/**
 * The middle columns come from `FIGURES`, which the business card uses too, so a figure added
 * there appears in both places.
 */
const COLUMNS: Column<Biz>[] = [
  { l: 'Бизнес', r: (biz) => named(bizTileOf(biz), biz.name, biz.type) },
  ...FIGURES.map(([l, r]) => ({ l, r, num: true, sort: true })),
  { l: 'Выручка на сотрудника', r: perHead, num: true, sort: true },
  { l: 'Здоровье', r: (biz) => health(biz, 34, 4), num: true, sort: true },
  { l: 'Тренд', r: (biz) => sparkSVG(BIZ_REV12(biz), 80, 24, undefined, false) },
];

const table = (): Markup =>
  panel(
    'Сравнение бизнесов',
    tableHTML(COLUMNS, xBusinesses(), { row: ({ id }) => html`${data({ a: 'openBiz', id })} tabindex="0"` }),
    { sub: 'Нажмите на заголовок столбца, чтобы отсортировать', flush: true },
  );

/**
 * `map` makes a new array, so sorting it in place leaves the list of businesses in its own order.
 * The highest margin comes first.
 */
const margins = (): Markup =>
  panel(
    'Маржинальность',
    hbars(
      xBusinesses()
        .map(({ name, margin }) => ({ l: name, v: margin }))
        .sort((a, b) => b.v - a.v),
      { fmt: percent },
    ),
    { cls: 'c6', sub: 'Чистая маржа, %' },
  );

const parts = (): Markup =>
  panel(
    'Вклад в выручку',
    shares(
      xBusinesses().map(({ name, rev }) => ({ name, value: rev })),
      { center: [money(HREV()), 'в месяц'], fmt: money },
    ),
    { cls: 'c6', sub: 'Доля в выручке холдинга' },
  );

export const compare = (): Markup => html`<div class="grid">${table()}${margins()}${parts()}</div>`;
