import { GUARDS, PEOPLE } from '#data';

/** The accounts of those who have one. */
const IDS = GUARDS.map((name) => PEOPLE.find((person) => person.name === name)?.id);

/** All guards by the names that they have now, the first choice first. Who has left isn't among them. */
export const guards = (): string[] => GUARDS.flatMap((name, i) => (IDS[i] ? (PEOPLE.find(({ id }) => id === IDS[i])?.name ?? []) : name));

/** The field for whoever has a shift or a round. */
export const GUARD_FIELD = {
  k: 'who',
  l: 'Охранник',
  t: 'select',
  ref: 'employee',
  vkey: 'name',
  opts: guards,
  own: true,
  req: true,
  def: () => guards()[0],
} as const;
