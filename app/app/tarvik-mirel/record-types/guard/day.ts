import { dDiff } from '#kit';

/** Whether a pass or a shift is dated today. */
export const isToday = ({ date }: { date: string }): boolean => dDiff(date) === 0;

/** "10:00–12:00" */
export const hours = ({ from, to }: { from: string; to: string }): string => `${from}–${to}`;
