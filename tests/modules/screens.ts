import { S } from '#kit';
import { XS } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { go, MODS, type Module, readHash } from '#shell';
import '../page/whole.ts';

/** The addresses of all tabs, such as "crm.deals". */
export const screens = (Object.values(MODS) as Module[]).flatMap(
  ({ id, tabs }) => tabs?.map(([tab]) => `${id}.${tab}`) ?? [id],
);

export function open(screen: string): void {
  const { route, tab } = readHash(screen);
  // The button before may have been the one that signs out, or one that shows another's work.
  S.logged = true;
  if (XS.look) personaApply();
  go(route, tab);
}
