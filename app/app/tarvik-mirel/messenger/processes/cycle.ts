/** How many hours it takes on average until an order has become money, and how many fewer than the month before. */
export const CYCLE = { hours: 31, fewer: 6 };
