import type { Level } from '#data';
import { store, whenStored } from '#kit';
import { ENT, xRedraw } from '#records';
import { levels, type Role } from '../personas/persona.ts';

/** What everybody who works for the holding may do in modules and with records, unless the role says otherwise. */
const PBASE: Readonly<Record<string, Level | undefined>> = levels('portal desk booking settings chat', 'flows');
const PENTS: Readonly<Record<string, Level | undefined>> = levels('', '', 'req leave visitor booking task');

/** The levels that the administrator has set, by role and module. They win over the role's own. */
export let POV: Record<string, Record<string, Level | undefined> | undefined> = store.get('pov', {});
whenStored('pov', () => {
  POV = store.get('pov', {});
  xRedraw();
});

/** What a role may do in a module; without a role, the owner asks. */
export function pMod(role: Role | null | undefined, module: string): Level {
  if (!role || role.all) return 'full';
  // Nothing keeps partners from writing to those who look after them.
  if (role.ext && module === 'chat') return 'full';
  return POV[role.id]?.[module] ?? role.mods[module] ?? (role.ext ? undefined : PBASE[module]) ?? 'none';
}

/** What a role may do with the records of a type. */
export function pEnt(role: Role | null | undefined, type: string): Level {
  if (!role || role.all) return 'full';
  const ent = ENT[type];
  if (!ent) return 'none';
  // Who works on a department's requests sees those of others.
  const base = role.ext ? undefined : type === 'req' && role.deskDept ? 'full' : PENTS[type];
  return role.ents[type] ?? base ?? (ent.route ? pMod(role, ent.route) : 'none');
}
