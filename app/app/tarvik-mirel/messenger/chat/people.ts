import {
  type Chat,
  CX_EXT,
  EXT_USERS,
  type ExtContact,
  type ExtUser,
  extUsers,
  PEOPLE,
  type Person,
  person,
} from '#data';

/** Somebody who writes here: one of the holding's people, or a contact of another company. */
export type Writer = Pick<Person, 'id' | 'name' | 'role'> & { org?: string; status?: Person['status'] };

/** Those who sign in to a portal, by what they are to the holding. */
const PORTAL_USERS: Partial<Record<ExtUser['kind'], string>> = { client: 'Клиент', supplier: 'Поставщик' };

/** Who signs in without being one of the holding's people. Most are colleagues, and to look up the others takes longer. */
const guest = (id: string) =>
  EXT_USERS.some((one) => one.id === id) ? extUsers().find((one) => one.id === id) : undefined;

/** A contact of another company, or somebody else who signs in to its portal. */
function outsider(id: string): ExtContact | undefined {
  const contact = CX_EXT[id]?.();
  if (contact) return contact;
  const user = guest(id);
  const role = user && PORTAL_USERS[user.kind];
  return role ? { id, name: user.name, org: user.org, role } : undefined;
}

/** Who has that id, also when they are only invited to a job yet, or have left the holding since. */
export function cxPerson(id: string): Writer {
  const known = PEOPLE.find((one) => one.id === id) ?? outsider(id) ?? person(id);
  return known ?? { id, name: guest(id)?.name ?? 'Бывший сотрудник', role: guest(id)?.role ?? '' };
}

export const cxIsExt = (id: string): boolean => !!outsider(id);

/** Whether somebody can be reached now. Two of the contacts outside always can. */
export const cxOnline = (id: string): Person['status'] =>
  cxPerson(id).status || (!cxIsExt(id) ? 'offline' : ['x1', 'sp301'].includes(id) ? 'online' : 'away');

/** The first name. */
export const cxShort = (id: string): string => cxPerson(id).name.split(' ', 1)[0];

/** The other company of an outside chat. */
export const cxOrg = ({ members }: Chat): string => outsider(members?.find(cxIsExt) ?? '')?.org ?? '';

/** The ids of all who read a chat. An outside one is open to all who sign in to the company's portal. */
export function membersOf(chat: Chat): readonly string[] {
  const { kind, members } = chat;
  if (!members) return PEOPLE.map(({ id }) => id);
  if (kind !== 'ext') return members;
  const org = cxOrg(chat);
  const others = extUsers().filter((one) => one.st === 'active' && one.org === org);
  return [...new Set([...members, ...others.map(({ id }) => id)])];
}
