// How much of a second the map with lorries on their way keeps the page busy while nobody does anything.
import { rest, work } from '../start/rest.ts';

await rest('#logistics');

export const ours = work;
export const plain = () => 1000;
