/** How many months of the year are over on a day, the present one by its days: 2,5 in the middle of March. */
export const monthsOver = (date = new Date()): number => date.getMonth() + date.getDate() / 31;

/** Half a month is the least that a forecast for the whole year can go by. */
export const SHORTEST = 0.5;
