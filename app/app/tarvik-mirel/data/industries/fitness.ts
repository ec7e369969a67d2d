import { daily, dateStr, dayNo, type Status, table } from '#kit';

/** What a client of a fitness club has paid for. */
export interface Membership {
  id: string;
  /** The client. */
  n: string;
  plan: string;
  from: string;
  to: string;
  /** How often the client has come. */
  vis: number;
  sum: number;
  st: 'active' | 'frozen' | 'expired';
}

export const MEMBER_ST: Status<Membership['st']>[] = [
  ['active',  'Активен',   'ok'],
  ['frozen',  'Заморожен', 'acc'],
  ['expired', 'Истёк',     'err'],
];

export const MEMBERS: Membership[] = daily(() => table<Membership>()(
  ['id',      'n',                'plan',               'from',        'to',         'vis', 'st',      'sum'], [
  ['АБ-2201', 'Инесса Ветлугина', 'Безлимит 12 мес',    dateStr(-120), dateStr(245), 96,    'active',  420_000],
  ['АБ-2202', 'Карен Шагинян',    'Утренний 3 мес',     dateStr(-40),  dateStr(50),  18,    'active',  96_000],
  ['АБ-2203', 'Злата Оленичева',  'Безлимит 12 мес',    dateStr(-300), dateStr(65),  151,   'active',  420_000],
  ['АБ-2204', 'Прохор Мельгунов', 'Разовые 10 визитов', dateStr(-60),  dateStr(30),  10,    'expired', 45_000],
  ['АБ-2205', 'Регина Лаптандер', 'Безлимит 6 мес',     dateStr(-20),  dateStr(160), 9,     'frozen',  240_000],
]));

/** Where the classes of the club take place. */
export const HALLS = ['Зал групповых программ', 'Сайкл-студия', 'Бассейн'] as const;

const COACHES = ['Майя Тарханова', 'Глеб Рябоконь', 'Яна Горбатенко', 'Аркадий Варшамов'];

/** Somebody who is booked in a class. */
export interface ClassGuest {
  n: string;
  /** The id of the membership; none for who has come without one. */
  member?: string;
  came?: boolean;
}

/** A group class of today. */
export interface GroupClass {
  id: string;
  n: string;
  hall: (typeof HALLS)[number];
  /** "08:00" */
  tm: string;
  /** Minutes. */
  dur: number;
  coach: string;
  /** How many places it has. */
  cap: number;
  /** In the order in which they have booked. */
  who: ClassGuest[];
}

/** That many guests: the clients of the club, then others. */
const guests = (count: number): ClassGuest[] =>
  Array.from({ length: count }, (_, i) =>
    MEMBERS[i] ? { n: MEMBERS[i].n, member: MEMBERS[i].id } : { n: `Клиент ${i + 1 - MEMBERS.length}` },
  );

/** The classes of the day. */
export const FCL: GroupClass[] = daily(() => table<GroupClass>()(
  ['id',               'n',                      'hall',   'tm',    'dur', 'coach',    'cap', 'who'], [
  [`ГЗ-${dayNo(301)}`, 'Йога',                   HALLS[0], '08:00', 60,    COACHES[0], 16,    guests(12)],
  [`ГЗ-${dayNo(302)}`, 'Сайкл',                  HALLS[1], '08:30', 45,    COACHES[1], 20,    guests(20)],
  [`ГЗ-${dayNo(303)}`, 'Аквааэробика',           HALLS[2], '10:00', 45,    COACHES[2], 14,    guests(9)],
  [`ГЗ-${dayNo(304)}`, 'Пилатес',                HALLS[0], '12:00', 55,    COACHES[0], 14,    guests(6)],
  [`ГЗ-${dayNo(305)}`, 'Функциональный тренинг', HALLS[0], '18:00', 60,    COACHES[3], 18,    guests(17)],
  [`ГЗ-${dayNo(306)}`, 'Сайкл',                  HALLS[1], '19:00', 45,    COACHES[1], 20,    guests(14)],
  [`ГЗ-${dayNo(307)}`, 'Плавание для взрослых',  HALLS[2], '19:30', 60,    COACHES[2], 10,    guests(10)],
  [`ГЗ-${dayNo(308)}`, 'Стретчинг',              HALLS[0], '20:00', 50,    COACHES[0], 16,    guests(8)],
]));
