// Every question about rights that the record engine is asked is answered by the active role.
import { denyMsg, ENT, modDenial, xModPerm, xOnly, xPerm, xWide } from '#records';
import { MODS } from '#shell';
import { role } from '../personas/persona.ts';
import { pEnt, pMod } from './levels.ts';
import { within } from './own.ts';

xPerm.wrap((inner) => (type) => (role() ? pEnt(role(), type) : inner(type)));

xOnly.wrap((inner) => (type) => {
  const active = role();
  return active ? within(active, type) : inner(type);
});

xWide.wrap((inner) => (type) => !!role()?.wide?.includes(type) || inner(type));

xModPerm.wrap((inner) => (module) => (role() ? pMod(role(), module) : inner(module)));

denyMsg.wrap((inner) => (type, act) => {
  const active = role();
  if (!active) return inner(type, act);
  const section = ENT[type]?.many ?? '';
  const level = pEnt(active, type);
  if (level === 'own' && act !== 'delete')
    return `Роль «${active.n}» работает только со своими записями раздела «${section}»`;
  if (level === 'own') return `Роль «${active.n}» не может удалять записи раздела «${section}»`;
  return refusal(active.n, section, level);
});

modDenial.wrap((inner) => (module) => {
  const active = role();
  return active ? refusal(active.n, MODS[module]?.name ?? '', pMod(active, module)) : inner(module);
});

/** Why a role can do no more in a section. */
const refusal = (title: string, section: string, level: string): string =>
  level === 'read'
    ? `Роль «${title}» может только просматривать раздел «${section}»`
    : `Роль «${title}» не работает с разделом «${section}». Если доступ нужен, отправьте заявку в IT`;
