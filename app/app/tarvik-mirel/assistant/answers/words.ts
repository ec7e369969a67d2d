import { finder } from './topics.ts';

/** Endings that Russian words change by: "Казань", "Казани" and "Казанью" begin alike without them. */
const ENDING = /(?<=.{3})[аеёиоуыюяь][йвмхг]?[иеоуюя]?$/;

/** Tells whether a text has the word, in any of its forms. */
export const formsOf = (word: string): ((text: string) => boolean) => finder(word.toLowerCase().replace(ENDING, ''));

export const wordsOf = (text: string): string[] => text.match(/[\p{L}\p{N}-]+/gu) ?? [];
