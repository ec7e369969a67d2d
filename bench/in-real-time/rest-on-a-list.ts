// How much of a second a list keeps the page busy while nobody does anything.
import { rest, work } from '../start/rest.ts';

await rest('#crm.deals');

export const ours = work;
export const plain = () => 1000;
