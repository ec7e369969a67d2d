import { type Market, MKT } from '#data';
import { userId } from '#kit';
import { demoValue } from '#records';

/** The markets that people have marked with a star, by `userId`. */
const stars = demoValue<Record<string, string[] | undefined>>('starredMarkets', {});

const own = (): string[] => stars.get()[userId] ?? [];

export const isStarred = (k: string): boolean => own().includes(k);

/** Gives a market a star, or takes it away. */
export const setStar = (k: string, on: boolean): void =>
  stars.set({ ...stars.get(), [userId]: [...own().filter((other) => other !== k), ...(on ? [k] : [])] });

/** All markets in the order in which they are watched: those with a star come first. */
export const watched = (): Market[] =>
  Object.values(MKT).toSorted((a, b) => Number(isStarred(b.k)) - Number(isStarred(a.k)));
