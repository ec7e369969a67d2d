import type { Level } from '#data';
import { store, whenStored } from '#kit';
import { ENT, xRedraw } from '#records';
import { levels, type Persona } from '../personas/persona.ts';

/** What everybody who works for the holding may do in modules and with records, unless the persona says otherwise. */
const PBASE: Readonly<Record<string, Level | undefined>> = levels('portal desk booking settings chat', 'flows');
const PENTS: Readonly<Record<string, Level | undefined>> = levels('', '', 'req leave visitor booking task');

/** The levels that the administrator has set, by persona and module. They win over the persona's own. */
export let POV: Record<string, Record<string, Level | undefined> | undefined> = store.get('pov', {});
whenStored('pov', () => {
  POV = store.get('pov', {});
  xRedraw();
});

/** What a persona may do in a module; without a persona, the owner asks. */
export function pMod(persona: Persona | null | undefined, module: string): Level {
  if (!persona || persona.all) return 'full';
  // Nothing keeps partners from writing to those who look after them.
  if (persona.ext && module === 'chat') return 'full';
  return POV[persona.id]?.[module] ?? persona.mods[module] ?? (persona.ext ? undefined : PBASE[module]) ?? 'none';
}

/** What a persona may do with the records of a type. */
export function pEnt(persona: Persona | null | undefined, type: string): Level {
  if (!persona || persona.all) return 'full';
  const ent = ENT[type];
  if (!ent) return 'none';
  // Who works on a department's requests sees those of others.
  const base = persona.ext ? undefined : type === 'req' && persona.deskDept ? 'full' : PENTS[type];
  return persona.ents[type] ?? base ?? (ent.route ? pMod(persona, ent.route) : 'none');
}
