/*
 * Draws one table row for each business that xBusinesses() returns. Acquisition cost, its multiple
 * and the payback time are computed from the business id through hashStr, while the name and
 * margin come from the record.
 */
import type { Biz } from '#data';
import { bizTileOf, fnum, hashStr, type Markup, money, named, panel, tableHTML } from '#kit';
import { xBusinesses } from '#records';
import { percent } from '../../holding/figures.ts';

/** What it costs to win a customer, in roubles. */
const cost = ({ id }: Biz): number => 4200 + (hashStr(id) % 9000);

/** How many times that a customer brings in. */
export const ltvToCac = ({ id }: Biz): number => 3 + (hashStr(`${id}l`) % 4);

/**
 * LTV is the cost times the ratio, so changing cost moves both columns: 5000 with a ratio of 4
 * gives 20 000.
 */
export const unitEconomics = (): Markup =>
  panel(
    'Юнит-экономика по бизнесам',
    tableHTML<Biz>(
      [
        { l: 'Бизнес', r: (biz) => named(bizTileOf(biz), biz.name), sort: true },
        { l: 'CAC', num: true, sort: true, r: (biz) => money(cost(biz), { full: true }) },
        { l: 'LTV', num: true, sort: true, r: (biz) => money(cost(biz) * ltvToCac(biz), { full: true }) },
        { l: 'LTV / CAC', num: true, sort: true, r: (biz) => fnum(ltvToCac(biz), 1) },
        { l: 'Маржа', num: true, sort: true, r: ({ margin }) => percent(margin) },
        { l: 'Окупаемость', num: true, sort: true, r: ({ id }) => `${2 + (hashStr(id) % 7)} мес` },
      ],
      xBusinesses(),
    ),
    { flush: true },
  );
