/*
 * Turns the month's product sales into a table of gross profit and margin, with the same products
 * as bars beside it.
 */
import { TAX } from '#data';
import { percentOf } from '#kit';
import { productSales } from './product-sales.ts';
import type { Report } from './report.ts';

export function grossProfit(): Report {
  // Profit is rounded before sorting, so rows and top share one order and the same figures.
  const all = productSales()
    .map((product) => ({ ...product, profit: TAX.r2(product.revenue - product.cost) }))
    .sort((a, b) => b.profit - a.profit);
  // The margin keeps one decimal: 33.333 becomes 333, then 33.3.
  return {
    columns: [
      ['Товар'],
      ['Категория', 'extra'],
      ['Продано', 'number'],
      ['Выручка без НДС', 'money'],
      ['Себестоимость', 'money'],
      ['Валовая прибыль', 'money'],
      ['Маржа, %', 'number'],
    ],
    rows: all.map(({ n, cat, sold, revenue, cost, profit }) => [
      n,
      cat,
      sold,
      revenue,
      cost,
      profit,
      Math.round(percentOf(profit, revenue) * 10) / 10,
    ]),
    top: all.map(({ n, profit }) => ({ l: n, v: profit })),
  };
}
