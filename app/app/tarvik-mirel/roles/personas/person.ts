import { BIZ_BY, type Biz, ME, PEOPLE, type Person } from '#data';
import { PER, XS } from '#records';
import type { Persona } from './persona.ts';
import { PERSONAS } from './personas.ts';

/** The active persona; the owner's where only its name or picture is wanted. */
export const curPersona = (): Persona => PER() ?? PERSONAS[0];

/** Who stands behind a persona. */
export const personPerson = ({ person, uid }: Persona): Person =>
  person ?? PEOPLE.find(({ id }) => id === uid) ?? PEOPLE[0];

/** The business whose data alone the user sees: the user's own, or that of whoever has handed the persona over. */
export function ownBiz(): Biz | undefined {
  const usual = PER()?.biz;
  if (usual) return (!XS.deleg && BIZ_BY[ME.biz]) || BIZ_BY[usual];
}

/** What somebody is, and in which business, unless the title says that already. */
export function titleOf({ n, biz = '' }: Persona): string {
  const { name = '' } = ownBiz() ?? BIZ_BY[biz] ?? {};
  return n.includes(name) ? n : `${n} · ${name}`;
}

/** The personas of those whom no persona names, by a part of the job title. */
const BY_TITLE = [
  [/курьер|(?<!руко)водитель/i, 'courier'],
  [/охранник|смены охраны/i, 'guard'],
  [/аутстафф/i, 'worker'],
  [/кладовщик|комплектовщик/i, 'picker'],
  [/бухгалтер/i, 'acc'],
  [/юрист/i, 'lawyer'],
  [/менеджер по продажам/i, 'manager'],
  [/диспетчер/i, 'dispatch'],
  [/devops/i, 'cto'],
  [/контент/i, 'marketing'],
] as const;

/** The persona that fits a job, where one does. */
export const personaOfJob = (title: string): string | undefined => BY_TITLE.find(([part]) => part.test(title))?.[1];

/** The persona that somebody works in: the one that the administrator gave, or the one that fits the job. */
export const personaFor = ({ persona, id, role: title }: Person): string =>
  persona ?? PERSONAS.find(({ uid }) => uid === id)?.id ?? personaOfJob(title) ?? 'employee';
