import { POS_RC, type Receipt } from '#data';
import { fmx } from '#kit';
import { ent } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    receipt: Receipt;
  }
}

ent<Receipt>({
  type: 'receipt',
  one: 'Чек',
  many: 'Чеки',
  forms: ['чек', 'чека', 'чеков'],
  g: 'm',
  icon: 'receipt',
  inner: true,
  noCreate: true,

  rows: () => POS_RC,
  fields: [{ k: 'goods', l: 'Со склада', ref: 'sku', items: true }],
  cols: [],

  // What a buyer brings back stays out of the stock until the warehouse has looked at it.
  adds: ({ id, goods = [] }) =>
    goods.map(({ sku, q, unit }) => ['sku', sku, { qty: -q }, `Продано ${fmx(q)} ${unit}, чек ${id}`]),
});
