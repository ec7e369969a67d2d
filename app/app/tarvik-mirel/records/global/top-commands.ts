import { open } from '#kit';
import { type Command, command } from '#shell';
import { ENT } from '../descriptor/registry.ts';
import { xGet, xTitle } from '../engine/lookup.ts';
import { META, unkey } from '../engine/meta.ts';
import { xOpen } from '../engine/open-record.ts';
import { RECENT } from '../engine/recent.ts';
import { can } from '../engine/rights.ts';

/** The records that the palette begins with: up to six favourites, then the recent ones, twelve in all. */
export const xCmdTop = open((): Command[] => {
  const top: Command[] = [];
  const add = (group: string, type: string, id: string, most: number, icon = ENT[type]?.icon) => {
    const r = xGet(type, id);
    const title = xTitle(type, r);
    if (r && can(type, 'view', r) && top.length < most && !top.some(({ label }) => label === title))
      top.push(command(group, icon!, title, ENT[type]!.one, () => xOpen(type, id)));
  };
  for (const [key, { fav }] of META) {
    if (fav) add('Избранное', ...unkey(key), 6, 'star');
  }
  for (const { t, id } of RECENT) add('Недавние', t, id, 12);
  return top;
});
