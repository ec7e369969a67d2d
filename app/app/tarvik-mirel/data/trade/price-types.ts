import { type Status, table } from '#kit';
import { costOf, type Sku } from '../sales/stock.ts';
import { r2 } from '../taxes/rounding.ts';

/** A rule by which goods get a price: so many percent more or less than another price, rounded. */
export interface PriceType {
  id: string;
  n: string;
  /** The name of the price type that it is reckoned from, or `SUPPLIER_PRICE`. */
  base: string;
  /** The markup in percent; a discount is negative. */
  mk: number;
  /** The name of the rounding. */
  round: string;
  /** Where the prices hold. */
  use: string[];
  /** They include VAT. */
  vat: boolean;
  st: 'active' | 'off';
}

export const PTYPE_ST: Status<PriceType['st']>[] = [
  ['active', 'Действует',       'ok'],
  ['off',    'Не используется', 'mute'],
];

/** What the price types begin with. */
export const SUPPLIER_PRICE = 'Цена поставщика';

/** The types whose prices stand in the stock list itself, as `cost` and `price`. */
export const PURCHASE = 'PT-1';
export const RETAIL = 'PT-2';

/** The type at whose prices most clients buy. */
export const WHOLESALE = 'PT-4';

const upTo = (step: number) => (amount: number): number => Math.max(step - 10, Math.ceil(amount / step) * step - 10);

export const PT_ROUND: Record<string, (amount: number) => number> = {
  'Без округления': Math.round,
  '10 ₽':           (amount) => Math.round(amount / 10) * 10,
  '90 на конце':    upTo(100),
  '990 на конце':   upTo(1000),
};

export const PTYPES: PriceType[] = table<Omit<PriceType, 'vat' | 'st'>>()(
  ['id',      'n',            'base',         'mk', 'round',          'use'], [
  [PURCHASE,  'Закупочная',   SUPPLIER_PRICE, 0,    'Без округления', ['Закупки', 'Себестоимость']],
  [RETAIL,    'Розничная',    'Закупочная',   78,   '990 на конце',   ['Сайт', 'Приложение', 'Розница']],
  ['PT-3',    'Маркетплейсы', 'Розничная',    6,    '90 на конце',    ['Wildberries', 'Ozon']],
  [WHOLESALE, 'Оптовая',      'Розничная',    -12,  '10 ₽',           ['B2B-кабинет', 'Опт']],
  ['PT-5',    'Дилерская',    'Розничная',    -18,  '10 ₽',           ['Дилеры']],
  ['PT-6',    'Сотрудникам',  'Закупочная',   10,   '10 ₽',           ['Корпоративный магазин']],
]).map((type) => ({ ...type, vat: true, st: 'active' }));

/** What people call the type of that id now. */
export const priceTypeName = (id: string): string => PTYPES.find((type) => type.id === id)?.n ?? '';

export const priceType = (name: string): PriceType | undefined => PTYPES.find(({ n }) => n === name);

/** What an amount comes to with so many percent more, as the prices of a type are rounded. */
export const withMarkup = (amount: number, percent: number, rounding?: string): number =>
  // To kopecks first: 3000 and 10 % are a little more than 3300 to the machine.
  (PT_ROUND[rounding ?? ''] ?? Math.round)(r2(amount * (1 + percent / 100)));

/** Types that are reckoned from each other would never come to an end. */
const DEEPEST = 6;

/** What goods cost by a price type; the retail price where there is none of that name. */
export function ptPrice(item: Pick<Sku, 'price' | 'cost'>, name: string, depth = 0): number {
  const type = priceType(name);
  if (!type || type.id === RETAIL) return item.price;
  if (type.base === SUPPLIER_PRICE) return costOf(item);
  if (depth > DEEPEST) return item.price;
  return withMarkup(ptPrice(item, type.base, depth + 1), type.mk, type.round);
}
