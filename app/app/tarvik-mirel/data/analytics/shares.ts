/** The parts of the revenue that the cities bring in, in percent and in the order of `CITIES`. */
export const CITY_SHARES = [38, 24, 11, 7, 5, 6, 5, 4];

/** The parts of the orders that come through the channels, in percent and in the order of `CHANNELS`. */
export const CHANNEL_SHARES = [41, 19, 14, 15, 11];

/** How many people come how far towards a purchase in a month. */
export const PURCHASE_STEPS: [step: string, people: number][] = [
  ['Посетители', 2_100_000],
  ['Каталог',    1_240_000],
  ['Корзина',      310_000],
  ['Оформление',   220_000],
  ['Оплата',       186_000],
];

/** The orders of the whole holding in a month. */
export const MONTHLY_ORDERS = 186_400;
