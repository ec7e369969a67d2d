import { hashStr, type Tone, table } from '#kit';
import { PARTY } from '../parties.ts';

/** An item of the stock list. */
export interface Sku {
  sku: string;
  n: string;
  cat: string;
  /** The city of the warehouse. */
  wh: string;
  qty: number;
  /** Below this quantity the item has to be ordered. */
  min: number;
  price: number;
  /** What it is bought for, where that is known. */
  cost?: number;
  /** Units sold a day. */
  sold?: number;
  /** The supplier's name. */
  sup?: string;
  unit?: string;
  /** The barcode. */
  bar?: string;
}

/** The cities with a warehouse. */
export const WH = ['Москва', 'Санкт-Петербург', 'Казань'];

/** What an item is bought for. Where nobody has said, it is the usual share of the price. */
export const costOf = ({ cost, price }: Pick<Sku, 'cost' | 'price'>): number => cost ?? Math.round(price * 0.056) * 10;

/** The stock list. A product that two warehouses keep is two items of the same name. */
export const SKUS: Sku[] = table<Sku>()(
  ['sku',     'n',                                'cat',            'wh',              'qty', 'min', 'price', 'sold', 'sup'], [
  ['EL-1042', 'Наушники TWS Pro, чёрные',         'Электроника',    'Москва',          42,    120,   24_990,  38,     PARTY.gadgets],
  ['EL-1188', 'Смарт-часы Fit 5',                 'Электроника',    'Москва',          18,    60,    39_990,  21,     PARTY.gadgets],
  ['HM-2201', 'Робот-пылесос S8',                 'Дом',            'Санкт-Петербург', 64,    40,    129_990, 9,      'CleanTech Ltd'],
  ['HM-2245', 'Увлажнитель воздуха Aura',         'Дом',            'Москва',          7,     30,    18_990,  12,     'CleanTech Ltd'],
  ['KD-3010', 'Конструктор «Город», 860 деталей', 'Детские товары', 'Казань',          210,   80,    15_490,  17,     PARTY.toys],
  ['BT-4120', 'Набор уходовой косметики',         'Красота',        'Москва',          0,     50,    12_990,  26,     'BeautyLab'],
  ['CF-5001', 'Кофе в зёрнах, эфиопия 1 кг',      'Tarvik Café',    'Москва',          86,    100,   11_200,  44,     PARTY.coffee],
  ['CF-5002', 'Стакан 350 мл, крафт (уп. 1000)',  'Tarvik Café',    'Санкт-Петербург', 12,    25,    21_500,  6,      'PackPro'],
  ['EL-1301', 'Power bank 20 000 мА·ч',           'Электроника',    'Санкт-Петербург', 356,   100,   9_990,   31,     PARTY.gadgets],
  ['SP-6107', 'Велотренажёр складной',            'Спорт',          'Казань',          23,    15,    89_990,  3,      'FitGear'],
  ['HM-2290', 'Набор посуды, 12 предметов',       'Дом',            'Москва',          140,   60,    34_990,  8,      'Kitchen Pro'],
  ['EL-1420', 'Кабель USB-C 2 м, оплётка',        'Электроника',    'Москва',          1240,  400,   2_990,   96,     PARTY.gadgets],
]).map((item) => ({
  ...item,
  cost: costOf(item),
  unit: 'шт.',
  bar: `4600${100_000_000 + (hashStr(item.sku) % 899_999_999)}`,
}));

export const SKU_CAT = [...new Set(SKUS.map(({ cat }) => cat))];

/** The item of that name which the warehouse keeps, or else the one that another keeps. */
export function skuNamed(name: string, wh: string): Sku | undefined {
  const same = SKUS.filter(({ n }) => n === name);
  return same.find((item) => item.wh === wh) ?? same[0];
}

export const isLow = ({ qty, min }: Sku): boolean => qty < min;

/** Whether there is any of it, and enough. */
export function skuTone(item: Sku): [label: string, tone: Tone] {
  if (item.qty === 0) return ['Нет в наличии', 'err'];
  return isLow(item) ? ['Мало', 'warn'] : ['В наличии', 'ok'];
}
