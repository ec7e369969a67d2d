import type { Person } from '../people.ts';

/** How a person gets into the system, and as what. */
export interface Account {
  /** One of `ROLES`. */
  arole: string;
  /** Signing in takes a second factor. */
  tfa: boolean;
  blocked: boolean;
  /** The last time that the person signed in, as shown. */
  lastIn: string;
}

const ROLE_OF: Record<string, string> = {
  u1:  'Владелец',
  u2:  'Администратор',
  u3:  'Администратор',
  u4:  'Руководитель',
  u6:  'Руководитель',
  u7:  'Руководитель',
  u12: 'Руководитель',
  u13: 'Руководитель',
};

/** The role that a person begins with. */
export const roleOf = ({ id, dept }: Pick<Person, 'id' | 'dept'>): string =>
  ROLE_OF[id] ?? (dept === 'BI' ? 'Аналитик' : 'Менеджер');

/** The account of somebody who has just been invited. */
export const newAccount = (person: Pick<Person, 'id' | 'dept'>): Account => ({
  arole: roleOf(person),
  tfa: false,
  blocked: false,
  lastIn: 'ещё не было',
});

const LAST_IN: Partial<Record<Person['status'], string>> = { online: 'сейчас', busy: '15 мин назад' };

/** The account of somebody who works here already. */
export const demoAccount = (person: Person): Account => ({
  ...newAccount(person),
  tfa: !['u10', 'u20'].includes(person.id),
  lastIn: LAST_IN[person.status] ?? 'вчера',
});
