import { CL, EXT_USERS, type ExtUser, type Person, VD } from '#data';
import { levels, type Role } from './persona.ts';

/** The person of a partner's user, who has neither salary nor manager here. */
export const partner = ({ id, name, email, org }: ExtUser, role: string, ph = ''): Person => ({
  id,
  name,
  role,
  dept: org,
  biz: 'all',
  city: 'Москва',
  status: 'online',
  email,
  salary: 0,
  since: '',
  ph,
});

const user = (id: string): ExtUser => EXT_USERS.find((one) => one.id === id)!;

/** Those who work for a client or a supplier, and see what concerns their company. */
export const PARTNERS: Role[] = [
  {
    id: 'client',
    n: 'Клиент B2B',
    grp: 'Внешние пользователи',
    icon: 'briefcase',
    home: ['client', 'home'],
    ext: true,
    app: 'client',
    get who() {
      return CL.contact;
    },
    get org() {
      return CL.co;
    },
    get person() {
      return partner({ ...user('x1'), name: CL.contact, org: CL.co }, 'Директор по закупкам', CL.ph);
    },
    mods: levels('client'),
    ents: levels('b2b', 'invoice', 'ticket'),
    desc: '',
    can: [],
    sees: '',
    sugg: [],
    notifs: [],
  },
  {
    id: 'supplier',
    n: 'Поставщик',
    grp: 'Внешние пользователи',
    icon: 'factory',
    home: ['vendor', 'home'],
    ext: true,
    get who() {
      return VD.contact;
    },
    get org() {
      return VD.co;
    },
    get person() {
      return partner({ ...user('x4'), name: VD.contact, org: VD.co }, 'Менеджер по работе с клиентами', VD.ph);
    },
    mods: levels('vendor'),
    ents: levels('', 'rfq', 'po'),
    desc: '',
    can: [],
    sees: '',
    sugg: [],
    notifs: [],
  },
];
