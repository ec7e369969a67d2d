// How much of a second the command center keeps the page busy while nobody does anything.
import { rest, work } from '../start/rest.ts';

await rest('#dashboard');

export const ours = work;
export const plain = () => 1000;
