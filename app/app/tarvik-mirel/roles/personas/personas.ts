import { refill, store, whenStored } from '#kit';
import { FIELD } from './field.ts';
import { HEADS } from './heads.ts';
import { LEADERSHIP } from './leadership.ts';
import { PARTNERS } from './partners.ts';
import { held, type Role } from './persona.ts';
import { SPECIALISTS } from './specialists.ts';

const BUILT_IN: readonly Role[] = [...LEADERSHIP, ...HEADS, ...SPECIALISTS, ...FIELD, ...PARTNERS];

/** All roles. The first one is the owner's, which is shown while nobody else's is active. */
export const PERSONAS: Role[] = [...BUILT_IN];

/** The roles by their ids. */
export const PER_BY = (): Record<string, Role | undefined> => Object.fromEntries(PERSONAS.map((one) => [one.id, one]));

/** The setting that keeps the roles that administrators have made. */
const CUSTOM = 'customRoles';

/** Takes the roles that administrators have made from the setting. One that is known already stays the same object. */
function readCustom(): void {
  const known = PER_BY();
  // What another version has kept may lack what every screen relies on.
  const whole = store.get<Role[]>(CUSTOM, []).filter((one) => one?.home && one.mods && one.ents);
  const custom = held(whole).map((one) => known[one.id] ?? one);
  refill(PERSONAS, [...new Set([...BUILT_IN, ...custom])]);
}
readCustom();
whenStored(CUSTOM, readCustom);

/** Adds a role that an administrator has made. */
export function keepRole(made: Omit<Role, 'who'>): void {
  store.set(CUSTOM, [...store.get(CUSTOM, []), made]);
  readCustom();
}
