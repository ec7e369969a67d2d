import { type Chat, CX_EXT, type ExtContact, PEOPLE, type Person, person } from '#data';

/** Somebody who writes here: one of the holding's people, or a contact of another company. */
export type Writer = Pick<Person, 'id' | 'name' | 'role'> & { org?: string; status?: Person['status'] };

/** A contact of another company. */
const outsider = (id: string): ExtContact | undefined => CX_EXT[id]?.();

/** Who has that id, also when they have left the holding since. */
export function cxPerson(id: string): Writer {
  const known = PEOPLE.find((one) => one.id === id) ?? outsider(id) ?? person(id);
  return known ?? { id, name: 'Бывший сотрудник', role: '' };
}

export const cxIsExt = (id: string): boolean => !!outsider(id);

/** Whether somebody can be reached now. Two of the contacts outside always can. */
export const cxOnline = (id: string): Person['status'] =>
  cxPerson(id).status || (!cxIsExt(id) ? 'offline' : ['x1', 'sp301'].includes(id) ? 'online' : 'away');

/** The first name. */
export const cxShort = (id: string): string => cxPerson(id).name.split(' ', 1)[0];

/** The other company of an outside chat. */
export const cxOrg = ({ members }: Chat): string => outsider(members?.find(cxIsExt) ?? '')?.org ?? '';

/** The ids of all who read a chat. */
export const membersOf = ({ members }: Chat): readonly string[] => members ?? PEOPLE.map(({ id }) => id);
