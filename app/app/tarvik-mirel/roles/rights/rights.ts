/*
 * Puts the personas' levels and limits behind the hooks through which the records code asks about
 * rights. Each wrapper looks up the active persona when it is called, so a switch needs no new
 * registration. Where no persona is active, or the persona sets no limit of its own, the inner
 * function answers.
 */
import { CL, PEOPLE, VD } from '#data';
import { ENT, PER, rights, xBusinesses, xColleagues, xWide } from '#records';
import { MODS } from '#shell';
import { ownBiz } from '../personas/person.ts';
import type { Persona } from '../personas/persona.ts';
import { pEnt, pMod } from './levels.ts';
import { within } from './own.ts';

/** Partners have no IT service here, but somebody who looks after them. */
const helper = ({ ext }: Persona): string => (ext ? 'напишите вашему менеджеру' : 'отправьте заявку в IT');

rights.wrap((inner) => () => {
  const active = PER();
  if (!active) return inner();
  return {
    n: active.n,
    inModule: (id) => [pMod(active, id), MODS[id]?.name ?? ''],
    withType: (type) => [pEnt(active, type), ENT[type]?.many ?? ''],
    only: (type) => within(active, type),
    closed: (section) => `не работает с разделом «${section}». Если доступ нужен, ${helper(active)}`,
  };
});

xWide.wrap((inner) => (type) => !!PER()?.wide?.includes(type) || inner(type));

xBusinesses.wrap((inner) => () => {
  const biz = ownBiz();
  return biz ? [biz] : inner();
});

// Of the holding's people, partners know those who look after them.
xColleagues.wrap((inner) => () => {
  const active = PER();
  // The client gets the manager named in CL; any other external persona gets the buyer named in
  // VD. The match is by name, so the spelling must be the same in PEOPLE.
  return active?.ext ? PEOPLE.filter(({ name }) => name === (active.id === 'client' ? CL.mgr : VD.buyer)) : inner();
});
