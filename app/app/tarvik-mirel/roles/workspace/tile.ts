import { fmx, type Piece, plural } from '#kit';
import { openLink } from '#records';
import type { ModuleId } from '#shell';
import type { Persona } from '../personas/persona.ts';

/** A figure of the day, and the screen that shows more of it. */
export type Tile<N = string> = readonly [
  title: string,
  value: Piece,
  note: N,
  icon: string,
  route: ModuleId,
  tab: string,
];

/** What stands behind a figure: a few words, or what it counts, as `plural` takes it. */
type Note = string | readonly [one: string, few: string, many: string];

/** The tiles of each persona, by its id. Personas that aren't here have those of an employee. */
export const TILES: Record<string, (() => Tile<Note>[]) | undefined> = {};

/** What other sections have to say to personas, each with the id of one. */
const ADDED: [persona: string, tiles: () => Tile<Note>[]][] = [];

/** Shows a persona further tiles, before its others. */
export const addTiles = (id: string, tiles: () => Tile<Note>[]) => void ADDED.push([id, tiles]);

/** "3 из 12" */
export const outOf = (part: number, all: number): string => `${fmx(part)} из ${fmx(all)}`;

/** The persona's tiles, as far as their screens are there and open to the user. */
export const personaTiles = (persona: Persona): Tile[] =>
  [...ADDED.flatMap(([id, tiles]) => (id === persona.id ? tiles() : [])), ...(TILES[persona.id] ?? TILES.employee)!()]
    .filter(([, , , , route, tab]) => openLink(route, tab))
    .map(([title, value, note, ...rest]) => [
      title,
      typeof value === 'number' ? fmx(value) : value,
      typeof note === 'string' ? note : plural(Number(value), ...note),
      ...rest,
    ]);
