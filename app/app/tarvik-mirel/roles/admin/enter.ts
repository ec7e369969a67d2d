import { A, toast } from '#kit';
import { OWNER } from '#record-types/access/user.ts';
import { guardChange } from '#records';
import { PER_BY } from '../personas/personas.ts';
import { personaImpersonate } from '../switching/impersonate.ts';
import { admU, type User } from './users.ts';

/** Why nobody can act in this user's name. */
function obstacle({ id, org, persona }: User): string | undefined {
  // The administrator would get the rights to everything.
  if (id === OWNER) return 'Войти от имени владельца холдинга нельзя';
  const role = PER_BY()[persona];
  // The portals show the data of one client and one supplier, which are nobody else's business.
  if (role?.ext && role.org !== org) return `У организации «${org}» ещё нет своего кабинета`;
}

A.admAs = ({ dataset }) => {
  const user = admU(dataset.id);
  if (!user || !guardChange('admin')) return;
  const why = obstacle(user);
  if (why) toast(why, 'warn');
  else personaImpersonate(user);
};
