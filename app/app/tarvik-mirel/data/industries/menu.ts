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
  /** Each piece has a code in «Честный знак». */
  mark?: boolean;
  /** Litres of an alcoholic drink in one piece: only adults get it, and the state hears of its sales. */
  vol?: number;
  /** The document that allows to sell it, where that has another name. */
  cert?: string;
}

/** The margin of a price over a cost, in whole percent. */
export const dishMargin = (price: number, cost: number): number => (price ? Math.round(((price - cost) / price) * 100) : 0);

/** The kinds of dishes that the cafés make, and of what they sell as they have bought it. */
export const MADE_CATS = ['Кофе', 'Чай и другое', 'Десерты', 'Выпечка', 'Завтраки'];
export const BOUGHT_CATS = ['Напитки', 'Бар', 'Магазин'];

/** What the cash desk has to know of what is sold as it was bought. */
const BOUGHT: Record<string, Partial<Dish> | undefined> = {
  'МН-109': { mark: true },
  'МН-110': { mark: true, vol: 0.5 },
  'МН-111': { cert: 'ДС-01' },
  'МН-113': { mark: true },
};

export const DISHES: Dish[] = table<Omit<Dish, 'mg'>>()(
  ['id',     'n',                                  'cat',          'price', 'cost', 'sold', 'out'], [
  ['МН-101', 'Капучино 300 мл',                    'Кофе',         290,     62,     412,    false],
  ['МН-102', 'Латте на овсяном',                   'Кофе',         360,     104,    268,    false],
  ['МН-103', 'Флэт уайт',                          'Кофе',         320,     76,     198,    false],
  ['МН-104', 'Раф ванильный',                      'Кофе',         380,     92,     176,    false],
  ['МН-105', 'Чизкейк Нью-Йорк',                   'Десерты',      420,     156,    121,    false],
  ['МН-106', 'Круассан с миндалём',                'Выпечка',      240,     82,     233,    true],
  ['МН-107', 'Сырники со сметаной',                'Завтраки',     498,     138,    96,     false],
  ['МН-108', 'Матча латте',                        'Чай и другое', 438,     128,    88,     false],
  ['МН-109', 'Вода питьевая 0,5 л',                'Напитки',      120,     34,     84,     false],
  ['МН-110', 'Пиво светлое нефильтрованное 0,5 л', 'Бар',          390,     145,    37,     false],
  ['МН-111', 'Кофе в зёрнах 250 г',                'Магазин',      990,     490,    14,     false],
  ['МН-112', 'Сироп ванильный 1 л',                'Магазин',      890,     520,    0,      false],
  ['МН-113', 'Молоко 3,2% 1 л',                    'Магазин',      140,     98,     26,     false],
]).map((dish) => ({ ...dish, ...BOUGHT[dish.id], mg: dishMargin(dish.price, dish.cost) }));
