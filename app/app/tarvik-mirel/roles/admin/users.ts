import { BIZ_BY, EXT_USERS, type ExtUser, extUsers, PEOPLE, type Person } from '#data';
import { freshId, keptTable } from '#records';
import { FIELD } from '../personas/field.ts';
import { personaFor, personaOfJob } from '../personas/person.ts';
import { PERSONAS } from '../personas/personas.ts';

/** An account as the console shows it: that of somebody who works for the holding, or for a partner. */
export interface User extends Omit<ExtUser, 'kind'> {
  org: string;
  /** The job. */
  role: string;
  kind: ExtUser['kind'] | 'field';
  /** Works for the holding. */
  person?: true;
  /** Is at work now. */
  online?: boolean;
}

const ofPerson = (r: Person): User => ({
  id: r.id,
  name: r.name,
  email: r.email,
  org: BIZ_BY[r.biz]?.name ?? 'Холдинг',
  biz: r.biz,
  role: r.role,
  kind: FIELD.some(({ id }) => id === personaOfJob(r.role)) ? 'field' : 'staff',
  persona: personaFor(r),
  st: r.blocked ? 'blocked' : 'active',
  tfa: !!r.tfa,
  last: r.lastIn ?? '—',
  person: true,
  online: r.status === 'online',
});

/** Whether somebody works for a client or a supplier, not for the holding. */
export const isPartner = ({ kind }: User): boolean => kind === 'client' || kind === 'supplier';

/** All accounts: the holding's people, then the partners'. */
export const admUsers = (): User[] => [...PEOPLE.map(ofPerson), ...extUsers()];

export const admU = (id?: string): User | undefined => admUsers().find((user) => user.id === id);

/** Whether somebody signs in with that address already. */
export function isTaken(email: string): boolean {
  const wanted = email.trim().toLowerCase();
  return admUsers().some((user) => user.email.toLowerCase() === wanted);
}

/** Changes a partner's user, or adds one. */
export const setExtUser = keptTable('extUsers', EXT_USERS, 'id');

/** Adds an account for somebody who hasn't come yet. */
export function inviteUser(who: Pick<ExtUser, 'name' | 'email' | 'kind' | 'persona'> & Partial<ExtUser>): void {
  const id = freshId('x');
  setExtUser(id, { id, st: 'invited', tfa: false, last: '—', at: Date.now(), ...who });
}

/** The title of a persona. */
export const pName = (id: string): string => PERSONAS.find((role) => role.id === id)?.n ?? id;
