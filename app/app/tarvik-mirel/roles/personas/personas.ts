import { store } from '#kit';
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

/** The roles that the administrator has made. */
export const CUSTOM_ROLES = 'customRoles';
for (const one of held(store.get<Role[]>(CUSTOM_ROLES, []))) if (!PER_BY()[one.id]) PERSONAS.push(one);
