import { table } from '#kit';

/** What the cafés sell. */
export interface Dish {
  id: string;
  n: string;
  cat: string;
  /** Roubles. */
  price: number;
  cost: number;
  /** The margin in percent, which follows from both. */
  mg: number;
  /** How many in the last seven days. */
  sold: number;
  /** Those of them that were sold at the cash desk here, by their days. */
  days?: Record<string, number>;
  /** On the stop list. */
  out: boolean;
}

/** The margin of a price over a cost, in whole percent. */
export const dishMargin = (price: number, cost: number): number => (price ? Math.round(((price - cost) / price) * 100) : 0);

export const DISHES: Dish[] = table<Omit<Dish, 'mg'>>()(
  ['id',     'n',                   'cat',          'price', 'cost', 'sold', 'out'], [
  ['МН-101', 'Капучино 300 мл',     'Кофе',         1490,    310,    412,    false],
  ['МН-102', 'Латте на овсяном',    'Кофе',         1890,    520,    268,    false],
  ['МН-103', 'Флэт уайт',           'Кофе',         1690,    380,    198,    false],
  ['МН-104', 'Раф ванильный',       'Кофе',         1990,    460,    176,    false],
  ['МН-105', 'Чизкейк Нью-Йорк',    'Десерты',      2290,    780,    121,    false],
  ['МН-106', 'Круассан с миндалём', 'Выпечка',      1290,    410,    233,    true],
  ['МН-107', 'Сырники со сметаной', 'Завтраки',     2490,    690,    96,     false],
  ['МН-108', 'Матча латте',         'Чай и другое', 2190,    640,    88,     false],
]).map((dish) => ({ ...dish, mg: dishMargin(dish.price, dish.cost) }));
