import { BIZ, type Biz } from '#data';
import { count, S, store, whenStored } from '#kit';
import { PER, xRedraw } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { homeOf } from '#roles/switching/home.ts';
import { go, isInUse, MODS, navGroups, setBiz } from '#shell';
import { VMODS } from '../engine/registry.ts';
import { addLaterModules } from './later-modules.ts';
import { TPL_BY } from './templates.ts';

/** The templates that the holding's businesses have begun with. */
const BEGUN: Record<string, string> = {
  retail: 'retail',
  tech: 'it',
  logistics: 'logistics',
  cafe: 'horeca',
  capital: 'invest',
  media: 'media',
  security: 'security',
  staff: 'staffing',
};

const first = Object.entries(BEGUN).map(([biz, template]): [string, string[]] => [biz, [...TPL_BY[template]!.mods]]);

/**
 * The ids of the modules that each business has taken, by the id of the business. A set also decides who finds the modules
 * of the industries; about all others it is mere knowledge. Whoever changes one says so with `bizModsSave`.
 */
export const BIZ_MODS: Record<string, string[] | undefined> = Object.create(null);

function read(): void {
  for (const id in BIZ_MODS) delete BIZ_MODS[id];
  for (const [id, mods] of [...first, ...Object.entries(store.get<Record<string, unknown>>('bizmods', {}))])
    if (Array.isArray(mods)) BIZ_MODS[id] = mods.filter((one) => typeof one === 'string');
}
addLaterModules();
read();

whenStored('bizmods', () => {
  read();
  xRedraw();
});

/** Keeps the sets as they are now, whatever becomes of the demo data. The sidebar, the menus and the page follow at once. */
export function bizModsSave(): void {
  store.set('bizmods', BIZ_MODS);
  xRedraw();
}

/** The businesses that have taken a module. */
export const modUse = (id: string): Biz[] => BIZ.filter((biz) => BIZ_MODS[biz.id]?.includes(id));

/** Says in how many it is: "2 бизнесах". */
export const inBusinesses = (n: number): string => count(n, 'бизнесе', 'бизнесах', 'бизнесах');

/** The modules of a set that are there. */
export const modsOf = (ids: readonly string[] = []) => ids.flatMap((id) => MODS[id] ?? []);

/** The industries' modules that a business has taken, in their order. */
export const vertConn = (): string[] => Object.keys(VMODS).filter(isInUse);

/** Whether a module is connected. All but those of the industries always are. */
export const catOn = (id: string): boolean => !!MODS[id] && isInUse(id);

isInUse.wrap((inner) => (id) => (VMODS[id] ? modUse(id).length > 0 : inner(id)));

// Under a single business, its people find its own industries, and those that the administrator has opened to their persona.
navGroups.wrap((inner) => () => {
  const own = S.biz === 'all' ? undefined : BIZ_MODS[S.biz];
  if (!own) return inner();
  const opened = POV[PER()?.id ?? ''] ?? {};
  return inner()
    .map(
      ([label, modules]) =>
        [label, modules.filter(({ id }) => !VMODS[id] || own.includes(id) || id in opened)] as const,
    )
    .filter(([, { length }]) => length > 0);
});

// Whoever looks at an industry and chooses a business without it would take the rows of another for its own.
setBiz.wrap((inner) => (id) => {
  inner(id);
  const isThere = navGroups().some(([, modules]) => modules.includes(MODS[S.route]!));
  if (VMODS[S.route] && !isThere) go(...homeOf(PER()));
});
