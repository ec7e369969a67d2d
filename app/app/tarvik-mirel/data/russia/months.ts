/**
 * How many months of the year are over on a day, the present one by its days: 2,5 in the middle of March. Half a month is the
 * least, since nothing can be told of a year by fewer days.
 */
export const monthsOver = (date = new Date()): number => Math.max(0.5, date.getMonth() + date.getDate() / 31);
