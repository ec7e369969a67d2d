import { xGet } from '#records';

/** What a guard post is called; one that is gone, by its id. */
export const gpostN = (id: string): string => xGet('gpost', id)?.n ?? id;
