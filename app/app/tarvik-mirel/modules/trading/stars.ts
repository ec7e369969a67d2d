import { type Market, MKT } from '#data';
import { demoValue } from '#records';

/** The markets that people have marked with a star. */
const stars = demoValue<string[]>('starredMarkets', []);

export const isStarred = (k: string): boolean => stars.get().includes(k);

/** Gives a market a star, or takes it away. */
export const setStar = (k: string, on: boolean): void =>
  stars.set([...stars.get().filter((other) => other !== k), ...(on ? [k] : [])]);

/** All markets in the order in which they are watched: those with a star come first. */
export const watched = (): Market[] =>
  Object.values(MKT).toSorted((a, b) => Number(isStarred(b.k)) - Number(isStarred(a.k)));
