import type { Level } from '#data';
import { store, whenStored } from '#kit';
import { ENT, xRedraw } from '#records';
import { PBASE, PENTS, type Role } from '../personas/persona.ts';

/** The levels that the administrator has set, by role and module. They win over the role's own. */
export let POV: Record<string, Record<string, Level | undefined> | undefined> = store.get('pov', {});
whenStored('pov', () => {
  POV = store.get('pov', {});
  xRedraw();
});

/** What a role may do in a module; without a role, the owner asks. */
export function pMod(role: Role | null | undefined, module: string): Level {
  if (!role || role.all) return 'full';
  if (role.ext && module === 'chat') return 'full';
  return (
    POV[role.id]?.[module] ??
    role.mods[module] ??
    ((role.ext ? module === 'settings' && 'full' : PBASE[module]) || 'none')
  );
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
