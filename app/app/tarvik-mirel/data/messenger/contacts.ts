import { extUsers } from '../partners/accounts.ts';
import { CONTACTS } from '../sales/contacts.ts';
import { SUPPLIERS } from '../supply/suppliers.ts';

/** Somebody of another company who writes to the holding's people. */
export interface ExtContact {
  id: string;
  name: string;
  role: string;
  org: string;
}

/** A user of a portal, as the portal knows them. */
function portalUser(id: string, role: string): ExtContact {
  const { name, org } = extUsers().find((user) => user.id === id)!;
  return { id, name, org, role };
}

/** Reads a record, also once it is deleted: its chats go on to bear its name. */
function reader<T extends { id: string }>(rows: readonly T[]): (id: string) => T {
  const first = [...rows];
  const isIt = (id: string) => (row: T) => row.id === id;
  return (id) => (rows.find(isIt(id)) ?? first.find(isIt(id)))!;
}

const contact = reader(CONTACTS);
const supplier = reader(SUPPLIERS);

/** The outside people of the messenger by their ids, named as their companies' records name them now. */
export const CX_EXT: Record<string, (() => ExtContact) | undefined> = {
  x1: () => portalUser('x1', 'Директор по закупкам'),
  x4: () => portalUser('x4', 'Менеджер по работе с клиентами'),
  sp301() {
    const { id, n: org, contact: name } = supplier('sp301');
    return { id, name: name || org, org, role: 'Sales manager' };
  },
  ct104() {
    const { id, n: name, co, role = '' } = contact('ct104');
    // Somebody without a company stands for themselves.
    return { id, name, org: co || name, role };
  },
};
