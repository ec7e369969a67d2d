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

/** A contact of a client who has no portal. */
function clientContact(id: string): ExtContact {
  const { n = '', co = '', role = '' } = CONTACTS.find((contact) => contact.id === id) ?? {};
  return { id, name: n, org: co, role };
}

/** Who sells for a supplier without a portal. */
function seller(id: string, role: string): ExtContact {
  const { n = '', contact = '' } = SUPPLIERS.find((supplier) => supplier.id === id) ?? {};
  return { id, name: contact, org: n, role };
}

/** The outside people of the messenger by their ids, named as their companies' records name them now. */
export const CX_EXT: Record<string, (() => ExtContact) | undefined> = {
  x1: () => portalUser('x1', 'Директор по закупкам'),
  x4: () => portalUser('x4', 'Менеджер по работе с клиентами'),
  sp301: () => seller('sp301', 'Sales manager'),
  ct104: () => clientContact('ct104'),
};
