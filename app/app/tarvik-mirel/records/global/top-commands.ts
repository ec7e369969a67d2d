import { groupBy, open } from '#kit';
import { type Command, command } from '#shell';
import { ENT } from '../descriptor/registry.ts';
import { xTitle } from '../engine/lookup.ts';
import { favourites } from '../engine/meta.ts';
import { xOpen } from '../engine/open-record.ts';
import { RECENT } from '../engine/recent.ts';
import { xSeen } from '../engine/rows.ts';

/** Records as lines of the palette, as far as the user may see them. */
const linesOf = (group: string, records: [type: string, id: string][], icon?: string): Command[] =>
  records.flatMap(([type, id]) => {
    const r = xSeen(type, id);
    const d = ENT[type]!;
    return r ? command(group, icon ?? d.icon, xTitle(type, r), d.one, () => xOpen(type, id)) : [];
  });

/** So many of the lines, of each name the first. */
const first = (most: number, lines: Command[]): Command[] =>
  [...groupBy(lines, ({ label }) => label).values()].map(([line]) => line).slice(0, most);

const recent = (): Command[] =>
  linesOf(
    'Недавние',
    RECENT.map(({ t, id }) => [t, id]),
  );

/** The records that were opened last. */
export const recentCommands = (most: number): Command[] => first(most, recent());

/** The records that the palette begins with: up to six favourites, then the recent ones, twelve in all. */
export const xCmdTop = open((): Command[] =>
  first(12, [...first(6, linesOf('Избранное', favourites(), 'star')), ...recent()]),
);
