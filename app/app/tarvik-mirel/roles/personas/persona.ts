import { type Level, type Notice, PEOPLE, type Person } from '#data';
import { minutesAgo } from '#kit';
import type { Rows } from '#records';
import type { ModuleId } from '#shell';

/** The groups of personas, as lists of personas show them. */
export const PERSONA_GROUPS = [
  'Руководство',
  'Руководители направлений',
  'Специалисты',
  'Полевые сотрудники',
  'Внешние пользователи',
] as const;

/** A notification that whoever is new in a persona finds behind the bell. It leads to an address, such as "erp.wtasks". */
export type PersonaNotice = Pick<Notice, 't' | 'd' | 'ic' | 'sev' | 'route' | 'at' | 'rec'>;

export const N = (
  t: string,
  d: string,
  ic: string,
  sev: Notice['sev'],
  route: string,
  minutes: number,
  rec?: Notice['rec'],
): PersonaNotice => ({
  t,
  d,
  ic,
  sev,
  route,
  at: minutesAgo(minutes),
  rec,
});

/** One kind of user: what they may see and do, where they begin, and what the system says to them. */
export interface Persona {
  id: string;
  /** Its title. */
  n: string;
  /** Who holds it in the demo data, by name; for the holding's own people also the id. */
  who: string;
  uid?: string;
  grp: (typeof PERSONA_GROUPS)[number];
  icon: string;
  /** The screen where the persona begins. */
  home: readonly [route: ModuleId, tab?: string];
  /** The workplace in one line. */
  desc: string;
  /** What the persona can do, in four lines. */
  can: readonly string[];
  /** What the persona sees, as the end of "вижу …". */
  sees: string;
  /** Levels by module and by record type. Those that aren't here have the defaults of `pMod` and `pEnt`. */
  mods: Readonly<Record<string, Level | undefined>>;
  ents: Readonly<Record<string, Level | undefined>>;
  /** Questions to the assistant. */
  sugg: readonly string[];
  notifs: readonly PersonaNotice[];
  /** The business whose data alone the persona sees. */
  biz?: string;
  /** The record types that it sees across all businesses nevertheless. */
  wide?: readonly string[];
  /** A partner's company, and the person there. */
  org?: string;
  person?: Person;
  /** Made by the administrator. */
  custom?: boolean;
  /** Works for a partner, not for the holding. */
  ext?: boolean;
  /** Sees and may do everything. */
  all?: boolean;
  /** Decides about payments. */
  appr?: boolean;
  /** The department whose requests they work on. */
  deskDept?: string;
  /** Their app on the phone. */
  app?: string;
  /** Words by which courses for them are found: "Склад". */
  learn?: string[];
}

/** Personas of the holding's own people, each named by whoever has that id now. */
export const held = (personas: Omit<Persona, 'who'>[]): Persona[] =>
  personas.map((one) =>
    Object.defineProperty(one as Persona, 'who', {
      get: () => PEOPLE.find(({ id }) => id === one.uid)?.name ?? '',
      enumerable: true,
    }),
  );

/** The words of a text that name neither a module nor a record type. */
type Unknown<T extends string> = T extends `${infer First} ${infer Rest}`
  ? Unknown<First> | Unknown<Rest>
  : Exclude<T, ModuleId | keyof Rows | ''>;
type Names<T extends string> = T & ([Unknown<T>] extends [never] ? unknown : { unknown: Unknown<T> });

/** The levels of many modules or record types at once: `levels('crm trade', 'erp bi')`. */
export const levels = <F extends string, R extends string = '', O extends string = ''>(
  full: Names<F>,
  read = '' as Names<R>,
  own = '' as Names<O>,
): Record<string, Level> =>
  Object.fromEntries(
    Object.entries({ full, read, own }).flatMap(([level, ids]) =>
      ids.split(' ').flatMap((id) => (id ? [[id, level as Level]] : [])),
    ),
  );

/** The phone apps: name, icon, and what each is for. */
export const PAPPS: Record<string, readonly [name: string, icon: string, about: string] | undefined> = {
  courier: ['Tarvik Курьер', 'nav', 'Маршрут на день, вручение по коду, наличные и связь с диспетчером'],
  guard: ['Tarvik Охрана', 'shield', 'Смена с отметкой на посту, обходы по меткам, тревога и пропуска гостей'],
  wms: ['Tarvik Склад для ТСД', 'scan', 'Сборка, приёмка, перемещения и инвентаризация со сканером штрихкодов'],
  staff: ['Tarvik Staff', 'idcard', 'Смены у клиентов, отметка по геолокации, заработок и выплаты'],
  client: ['Tarvik Mirel для клиентов', 'briefcase', 'Заказы, оплата, отслеживание доставки и документы'],
  employee: ['Tarvik Mirel', 'phone', 'Задачи, заявки, отпуск, документы и коллеги в телефоне'],
};
