// Every question about rights that the record engine is asked is answered by the active role.

import { roleName } from '#assistant/context/here.ts';
import { CL, PEOPLE, VD } from '#data';
import { can, denyMsg, ENT, modDenial, xBusinesses, xColleagues, xModPerm, xOnly, xPerm, xWide } from '#records';
import { MODS } from '#shell';
import { ownBiz } from '../personas/person.ts';
import { type Role, role } from '../personas/persona.ts';
import { pEnt, pMod } from './levels.ts';
import { within } from './own.ts';

xPerm.wrap((inner) => (type) => (role() ? pEnt(role(), type) : inner(type)));

xOnly.wrap((inner) => (type) => {
  const active = role();
  return active ? within(active, type) : inner(type);
});

xWide.wrap((inner) => (type) => !!role()?.wide?.includes(type) || inner(type));

xBusinesses.wrap((inner) => () => {
  const biz = ownBiz();
  return biz ? [biz] : inner();
});

// Of the holding's people, partners know those who look after them.
xColleagues.wrap((inner) => () => {
  const active = role();
  return active?.ext ? PEOPLE.filter(({ name }) => name === (active.id === 'client' ? CL.mgr : VD.buyer)) : inner();
});

xModPerm.wrap((inner) => (module) => (role() ? pMod(role(), module) : inner(module)));

denyMsg.wrap((inner) => (type, act) => {
  const active = role();
  if (!active) return inner(type, act);
  const section = ENT[type]?.many ?? '';
  const level = pEnt(active, type);
  if (level === 'own' && act === 'delete') return `Роль «${active.n}» не может удалять записи раздела «${section}»`;
  // What the level allows is refused for the records of others alone.
  if (level === 'own' || (act && can(type, act)))
    return `Роль «${active.n}» работает только со своими записями раздела «${section}»`;
  return refusal(active, section, level);
});

roleName.wrap((inner) => () => role()?.n ?? inner());

modDenial.wrap((inner) => (module) => {
  const active = role();
  return active ? refusal(active, MODS[module]?.name ?? '', pMod(active, module)) : inner(module);
});

/** Why a role can do no more in a section. Partners have no IT service here, but somebody who looks after them. */
const refusal = ({ n, ext }: Role, section: string, level: string): string =>
  level === 'read'
    ? `Роль «${n}» может только просматривать раздел «${section}»`
    : `Роль «${n}» не работает с разделом «${section}». Если доступ нужен, ${ext ? 'напишите вашему менеджеру' : 'отправьте заявку в IT'}`;
