import { money } from '#kit';

/** An amount as accountants read it: to the last rouble. */
export const inFull = (amount: number): string => money(amount, { full: true });
