import { table } from '#kit';
import { CL } from './client.ts';
import { VD } from './supplier.ts';

/** Somebody from another company who signs in to a portal. */
export interface ExtUser {
  id: string;
  name: string;
  email: string;
  org: string;
  kind: 'client' | 'supplier';
  /** The role that the person works in. */
  persona: string;
  st: 'active' | 'invited' | 'blocked';
  tfa: boolean;
  /** The last time that the person signed in, as shown. */
  last: string;
}

export const EXT_USERS: ExtUser[] = table<Omit<ExtUser, 'org' | 'persona'>>()(
  ['id', 'kind',     'st',      'tfa', 'last',           'name',             'email'], [
  ['x1', 'client',   'active',  true,  'сегодня, 09:41', CL.contact,         CL.email],
  ['x2', 'client',   'invited', false, '—',              'Раиса Тихомирова', 'r.tihomirova@velmorahome.ru'],
  ['x3', 'client',   'active',  false, 'вчера, 18:20',   'Глеб Нагорный',    'g.nagorny@velmorahome.ru'],
  ['x4', 'supplier', 'active',  true,  'сегодня, 08:15', VD.contact,         VD.email],
  ['x5', 'supplier', 'active',  true,  'вчера, 04:10',   'Артур Сафонов',    'a.safonov@arvelocoffee.com'],
  ['x6', 'client',   'blocked', false, '12 сен',         'Инга Руднева',     'i.rudneva@velmorahome.ru'],
]).map((user) => ({ ...user, org: user.kind === 'client' ? CL.co : VD.co, persona: user.kind }));
