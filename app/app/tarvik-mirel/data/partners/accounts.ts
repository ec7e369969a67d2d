import { daily, dateStr, earlier, table } from '#kit';
import { BIZ_BY } from '../businesses.ts';
import { CL } from './client.ts';
import { VD } from './supplier.ts';

/** Somebody from another company who signs in to a portal, or who is invited to work for a new business. */
export interface ExtUser {
  id: string;
  name: string;
  email: string;
  /** The company, where it isn't the one whose portal it is. */
  org?: string;
  /** The id of that new business, and the job there. */
  biz?: string;
  role?: string;
  kind: 'client' | 'supplier' | 'staff';
  /** The persona that the person works in. */
  persona: string;
  st: 'active' | 'invited' | 'blocked';
  tfa: boolean;
  /** The last time that the person signed in, as shown. */
  last: string;
  /** When they were invited, for those who weren't there from the start. */
  at?: number;
}

export const EXT_USERS: ExtUser[] = daily(() =>
  table<Omit<ExtUser, 'persona'>>()(
    ['id', 'kind',     'st',      'tfa', 'last',                    'name',             'email'], [
    ['x1', 'client',   'active',  true,  earlier('09:41'),          CL.contact,         CL.email],
    ['x2', 'client',   'invited', false, '—',                       'Раиса Тихомирова', 'r.tihomirova@velmorahome.ru'],
    ['x3', 'client',   'active',  false, 'вчера, 18:20',            'Глеб Нагорный',    'g.nagorny@velmorahome.ru'],
    ['x4', 'supplier', 'active',  true,  earlier('08:15'),          VD.contact,         VD.email],
    ['x5', 'supplier', 'active',  true,  'вчера, 04:10',            'Артур Сафонов',    'a.safonov@arvelocoffee.com'],
    ['x6', 'client',   'blocked', false, dateStr(-36),              'Инга Руднева',     'i.rudneva@velmorahome.ru'],
  ]).map((user) => ({ ...user, persona: user.kind })),
);

/** The companies that have a portal here. */
const PORTALS: Partial<Record<ExtUser['kind'], typeof CL | typeof VD>> = { client: CL, supplier: VD };

/** Whom the companies' records name: these users follow them. */
const CONTACTS: Record<string, typeof CL | typeof VD | undefined> = { x1: CL, x4: VD };

/** What those do whose job isn't known. */
const ROLES: Record<ExtUser['kind'], string> = { client: 'Клиент', supplier: 'Поставщик', staff: 'Сотрудник' };

/** The users of the portals as their companies' records have them now, the latest invited first. */
export const extUsers = (): (ExtUser & { org: string; role: string })[] =>
  EXT_USERS.map((user) => {
    const at = CONTACTS[user.id];
    const org = user.org ?? PORTALS[user.kind]?.co ?? BIZ_BY[user.biz ?? '']?.name ?? '';
    return { ...user, org, role: user.role ?? ROLES[user.kind], ...(at && { name: at.contact, email: at.email }) };
  }).sort((a, b) => (b.at ?? 0) - (a.at ?? 0));
