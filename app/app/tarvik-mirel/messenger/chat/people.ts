import { type Chat, CX_EXT, extUsers, PEOPLE, type Person, person } from '#data';

/** Somebody who writes here: one of the holding's people, or of another company, which then is named. */
export type Writer = Pick<Person, 'id' | 'name' | 'role'> & { org?: string; status?: Person['status'] };

/** Who signs in without being one of the holding's people: to a portal, or as invited to a job here. */
function guest(id: string): Writer | undefined {
  const user = extUsers().find((one) => one.id === id);
  return user && { id, name: user.name, role: user.role, org: user.kind === 'staff' ? undefined : user.org };
}

/** Who has that id, also when they have left the holding since. */
export const cxPerson = (id: string): Writer =>
  PEOPLE.find((one) => one.id === id) ??
  CX_EXT[id]?.() ??
  guest(id) ??
  person(id) ?? { id, name: 'Бывший сотрудник', role: '' };

/** Whether somebody belongs to another company. */
export const cxIsExt = (id: string): boolean => !!cxPerson(id).org;

/** Whether somebody can be reached now. Two of the contacts outside always can. */
export function cxOnline(id: string): Person['status'] {
  const { status, org } = cxPerson(id);
  return status || (!org ? 'offline' : ['x1', 'sp301'].includes(id) ? 'online' : 'away');
}

/** The first name. */
export const cxShort = (id: string): string => cxPerson(id).name.split(' ', 1)[0];

/** The other company of an outside chat. */
export const cxOrg = ({ members = [] }: Chat): string => cxPerson(members.find(cxIsExt) ?? '').org ?? '';

/** The ids of all who read a chat. An outside one is open to all who sign in to the company's portal. */
export function membersOf(chat: Chat): readonly string[] {
  const { kind, members } = chat;
  if (!members) return PEOPLE.map(({ id }) => id);
  if (kind !== 'ext') return members;
  const org = cxOrg(chat);
  const others = extUsers().filter((one) => one.st === 'active' && one.org === org);
  return [...new Set([...members, ...others.map(({ id }) => id)])];
}
