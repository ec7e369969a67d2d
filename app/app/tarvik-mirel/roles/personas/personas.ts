import { refill, store, whenStored } from '#kit';
import { FIELD } from './field.ts';
import { HEADS } from './heads.ts';
import { LEADERSHIP } from './leadership.ts';
import { PARTNERS } from './partners.ts';
import { held, type Persona } from './persona.ts';
import { SPECIALISTS } from './specialists.ts';

const BUILT_IN: readonly Persona[] = [...LEADERSHIP, ...HEADS, ...SPECIALISTS, ...FIELD, ...PARTNERS];

/** All personas. The first one is the owner's, which is shown while nobody else's is active. */
export const PERSONAS: Persona[] = [...BUILT_IN];

/** The personas by their ids. */
export const PER_BY = (): Record<string, Persona | undefined> =>
  Object.fromEntries(PERSONAS.map((one) => [one.id, one]));

/** The setting that keeps the personas that administrators have made. */
const CUSTOM = 'customRoles';

/** Takes the personas that administrators have made from the setting. One that is known already stays the same object. */
function readCustom(): void {
  const known = PER_BY();
  // What another version has kept may lack what every screen relies on.
  const whole = store.get<Persona[]>(CUSTOM, []).filter((one) => one?.home && one.mods && one.ents);
  const custom = held(whole).map((one) => known[one.id] ?? one);
  refill(PERSONAS, [...new Set([...BUILT_IN, ...custom])]);
}
readCustom();
whenStored(CUSTOM, readCustom);

/** Adds a persona that an administrator has made. */
export function keepPersona(made: Omit<Persona, 'who'>): void {
  store.set(CUSTOM, [...store.get(CUSTOM, []), made]);
  readCustom();
}
