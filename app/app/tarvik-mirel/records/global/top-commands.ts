import { open } from '#kit';
import { type Command, command } from '#shell';
import { ENT } from '../descriptor/registry.ts';
import { xGet, xTitle } from '../engine/lookup.ts';
import { META, unkey } from '../engine/meta.ts';
import { xOpen } from '../engine/open-record.ts';
import { RECENT } from '../engine/recent.ts';
import { can } from '../engine/rights.ts';

/** Adds the records that the user may see to the lines that the palette begins with, until there are so many. */
function add(
  top: Command[],
  most: number,
  group: string,
  records: Iterable<[type: string, id: string]>,
  icon?: string,
) {
  for (const [type, id] of records) {
    const r = xGet(type, id);
    const title = xTitle(type, r);
    if (r && can(type, 'view', r) && top.length < most && !top.some(({ label }) => label === title))
      top.push(command(group, icon ?? ENT[type]!.icon, title, ENT[type]!.one, () => xOpen(type, id)));
  }
  return top;
}

/** The records that were opened last, behind those that are there already. */
export const recentCommands = (most: number, top: Command[] = []): Command[] =>
  add(
    top,
    most,
    'Недавние',
    RECENT.map(({ t, id }) => [t, id]),
  );

/** The records that the palette begins with: up to six favourites, then the recent ones, twelve in all. */
export const xCmdTop = open((): Command[] => {
  const favourites = [...META].filter(([, { fav }]) => fav).map(([key]) => unkey(key));
  return recentCommands(12, add([], 6, 'Избранное', favourites, 'star'));
});
