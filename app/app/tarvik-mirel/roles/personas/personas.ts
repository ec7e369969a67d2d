import { store, whenStored } from '#kit';
import { FIELD } from './field.ts';
import { HEADS } from './heads.ts';
import { LEADERSHIP } from './leadership.ts';
import { PARTNERS } from './partners.ts';
import { held, type Role } from './persona.ts';
import { SPECIALISTS } from './specialists.ts';

/** All roles. The first one is the owner's, which is shown while nobody else's is active. */
export const PERSONAS: Role[] = [...LEADERSHIP, ...HEADS, ...SPECIALISTS, ...FIELD, ...PARTNERS];

/** The roles by their ids. */
export const PER_BY = (): Record<string, Role | undefined> => Object.fromEntries(PERSONAS.map((one) => [one.id, one]));

/** The setting that keeps the roles that administrators have made. */
const CUSTOM = 'customRoles';

function addCustom(): void {
  for (const one of held(store.get(CUSTOM, []))) if (!PER_BY()[one.id]) PERSONAS.push(one);
}
addCustom();
whenStored(CUSTOM, addCustom);

/** Adds a role that an administrator has made. */
export function keepRole(made: Omit<Role, 'who'>): void {
  store.set(CUSTOM, [...store.get(CUSTOM, []), made]);
  addCustom();
}
