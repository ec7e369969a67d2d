import { SKUS, TAX } from '#data';
import { turnover } from '#records';
import type { Report } from './report.ts';

/** What has come into the warehouses and left them. */
export function stockTurnover(): Report {
  const documents = turnover('sku', 'qty');
  return {
    columns: [
      ['Товар'],
      ['Склад', 'text', 136],
      ['Начальный остаток', 'number', 96],
      ['Приход', 'number'],
      ['Расход', 'number'],
      ['Конечный остаток', 'number', 96],
      ['Сумма по себестоимости', 'money', 120],
    ],
    rows: SKUS.map(({ sku, n, wh, qty, cost = 0 }) => {
      const { got, given } = documents.get(sku) ?? { got: 0, given: 0 };
      const first = Math.max(0, TAX.r2(qty - got + given));
      // What has gone without a document was sold in a shop.
      return [n, wh, first, got, TAX.r2(first + got - qty), qty, TAX.r2(qty * cost)];
    }),
  };
}
