import { dDiff } from '#kit';

/** Whether a pass or a shift is dated today. */
export const isToday = ({ date }: { date: string }): boolean => dDiff(date) === 0;
