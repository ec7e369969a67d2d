/*
 * Holds the demo staff as one array of mutable rows, together with the lookups built from it.
 * Everything runs once at import and in a fixed order: two tables fill `PEOPLE`, the id map and
 * the department list are then taken from it, and a last pass gives each row its manager,
 * contract, work mode, vacation, skills and account. The array, the map and `ME` share the same
 * objects, so a change made through one of them shows in the others. The map keeps its entries
 * even when a row leaves the array.
 */
import { type Status, table } from '#kit';
import { type Account, demoAccount } from './access/accounts.ts';

/** Someone who works for the holding. Other tables refer to people by their full name, which is unique. */
export interface Person extends Partial<Account> {
  /**
   * Must be unique: `STAFF` is keyed by it, and a second row with the same id would replace the
   * first one there. `ORG_T` names heads and team members by it.
   */
  id: string;
  name: string;
  role: string;
  /**
   * Free text, and each distinct value becomes an entry of `DEPTS`, so another spelling makes
   * another department.
   */
  dept: string;
  /** The person's business, or "all" for who works for the whole holding. */
  biz: string;
  city: string;
  /**
   * A new value needs its own row in `PST`, because `presenceOf` shows a status that it can't find
   * there as offline.
   */
  status: 'online' | 'busy' | 'away' | 'offline';
  email: string;
  /** Roubles a month before tax; 0 when the holding pays none. */
  salary: number;
  /** The year of joining. */
  since: string;
  /** The name of the manager; none for the founder. */
  mgr?: string;
  ph?: string;
  /** The taxpayer number. */
  iin?: string;
  /**
   * Optional, like the fields below it, because the tables leave it out and the loop at the end
   * fills it in.
   */
  contract?: string;
  /** Where one works: in the office, at home or both. */
  mode?: string;
  /** Days of vacation left. */
  vac?: number;
  skills?: string[];
  /** The persona that the administrator has given; without one, the job decides. */
  persona?: string;
  /** The modules that have been opened to this person, or closed, whatever the role says. */
  access?: Record<string, boolean>;
}

/** Whether a person can be reached now. */
export const PST: Status<Person['status']>[] = [
  ['online',  'В сети',    'ok'],
  ['busy',    'Занят',     'warn'],
  ['away',    'Отошёл',    'mute'],
  ['offline', 'Не в сети', 'mute'],
];

/** How somebody can be reached now. */
export const presenceOf = ({ status }: Person): Status<Person['status']> =>
  PST.find(([one]) => one === status) ?? PST[3];

/** Tells whom somebody looks for by a name, a job or a department, as typed. */
export function isSought(typed: string): (person: Person) => boolean {
  // Worked out once, outside the returned predicate, so that filtering a list doesn't repeat it
  // for each person. The three fields are joined by single spaces, so typed text may run from the
  // end of a name into the job. Blank input becomes an empty string, which every text includes, so
  // everybody matches.
  const sought = typed.trim().toLowerCase();
  return ({ name, role, dept }) => `${name} ${role} ${dept}`.toLowerCase().includes(sought);
}

/** The mail domain of the holding's own people. */
export const MAIL = 'tarvik.ru';

/**
 * The order counts: `MODES` refers to these by index, so a new one belongs at the end.
 */
export const WORK_MODES = ['Офис', 'Гибрид', 'Удалённо'];

/**
 * Position matters here. The first row has to stay the founder, because `ME` starts as
 * `PEOPLE[0]`, and the loop at the end deals out work mode and vacation by index, so a row
 * inserted in the middle changes both for everyone below it. The first array names the columns,
 * and each row gives its values in that order.
 */
export const PEOPLE: Person[] = table<Person>()(
  ['id',  'name',                 'role',                                'dept',        'biz',       'city',            'status',  'email',                       'salary',  'since', 'ph',                 'iin'], [
  ['u1',  'Роман Ладынин',        'Основатель, CEO',                     'Руководство', 'all',       'Москва',          'online',  'r.ladynin@tarvik.ru',         0,         '2016',  '+7 (901) 519-77-66', '770715284682'],
  ['u2',  'Марина Горлицкая',     'Финансовый директор',                 'Финансы',     'all',       'Москва',          'online',  'm.gorlitskaya@tarvik.ru',     2_900_000, '2018',  '+7 (901) 209-48-14', '771935029640'],
  ['u3',  'Тимур Ахмеров',        'CTO',                                 'IT',          'tech',      'Москва',          'busy',    't.akhmerov@tarvik.ru',        3_400_000, '2017',  '+7 (901) 962-41-30', '774378268460'],
  ['u4',  'Диана Кравцевич',      'Директор по продажам',                'Продажи',     'retail',    'Москва',          'online',  'd.kravtsevich@tarvik.ru',     2_200_000, '2019',  '+7 (901) 364-38-15', '774922170803'],
  ['u5',  'Павел Юрковский',      'Руководитель DevOps',                 'IT',          'tech',      'Санкт-Петербург', 'online',  'p.yurkovskiy@tarvik.ru',      2_600_000, '2020',  '+7 (901) 614-29-21', '770541928745'],
  ['u6',  'Анна Берестова',       'HR-директор',                         'HR',          'all',       'Москва',          'away',    'a.berestova@tarvik.ru',       1_900_000, '2019',  '+7 (901) 920-29-68', '771771298401'],
  ['u7',  'София Адамян',         'Директор по маркетингу',              'Маркетинг',   'media',     'Москва',          'online',  's.adamyan@tarvik.ru',         2_100_000, '2020',  '+7 (901) 540-65-92', '772404929885'],
  ['u8',  'Станислав Югай',       'Риск-менеджер, трейдер',              'Капитал',     'capital',   'Москва',          'online',  's.yugay@tarvik.ru',           2_800_000, '2021',  '+7 (901) 409-00-94', '774932012203'],
  ['u9',  'Юлия Чередова',        'Продакт-менеджер',                    'Продукт',     'tech',      'Москва',          'online',  'yu.cheredova@tarvik.ru',      1_800_000, '2021',  '+7 (901) 252-66-57', '772687713186'],
  ['u10', 'Ильнур Сафаргалеев',   'Менеджер по продажам',                'Продажи',     'retail',    'Казань',          'online',  'i.safargaleev@tarvik.ru',     950_000,   '2022',  '+7 (901) 303-95-72', '770311614215'],
  ['u11', 'Ольга Уфимцева',       'Руководитель поддержки',              'Поддержка',   'retail',    'Екатеринбург',    'busy',    'o.ufimtseva@tarvik.ru',       1_100_000, '2020',  '+7 (901) 704-06-56', '771500339196'],
  ['u12', 'Игорь Невельский',     'Директор по логистике',               'Логистика',   'logistics', 'Санкт-Петербург', 'online',  'i.nevelskiy@tarvik.ru',       1_700_000, '2018',  '+7 (901) 218-13-03', '773964369250'],
  ['u13', 'Тамара Кежерадзе',     'Операционный директор Tarvik Café',   'HoReCa',      'cafe',      'Москва',          'away',    't.kezheradze@tarvik.ru',      1_600_000, '2021',  '+7 (901) 622-41-13', '770925631036'],
  ['u14', 'Максим Дорошук',       'Backend-разработчик',                 'IT',          'tech',      'Москва',          'online',  'm.doroshuk@tarvik.ru',        1_500_000, '2022',  '+7 (901) 870-90-87', '770629453841'],
  ['u15', 'Дарья Синичкина',      'Контент-менеджер',                    'Маркетинг',   'media',     'Москва',          'offline', 'd.sinichkina@tarvik.ru',      680_000,   '2023',  '+7 (901) 703-86-71', '772663663539'],
  ['u16', 'Алина Шайхутдинова',   'Аналитик данных',                     'BI',          'all',       'Санкт-Петербург', 'online',  'a.shaykhutdinova@tarvik.ru',  1_300_000, '2022',  '+7 (901) 451-86-44', '772572815054'],
  ['u17', 'Людмила Прокопчук',    'Главный бухгалтер',                   'Финансы',     'all',       'Москва',          'online',  'l.prokopchuk@tarvik.ru',      1_400_000, '2017',  '+7 (901) 856-09-49', '773818570850'],
  ['u18', 'Арсен Багдасаров',     'iOS-разработчик',                     'IT',          'tech',      'Москва',          'online',  'a.bagdasarov@tarvik.ru',      1_450_000, '2023',  '+7 (901) 379-50-58', '772927244396'],
  ['u19', 'Жанна Тулегенова',     'Android-разработчик',                 'IT',          'tech',      'Москва',          'busy',    'zh.tulegenova@tarvik.ru',     1_400_000, '2023',  '+7 (901) 447-43-01', '770231867820'],
  ['u20', 'Николай Ступаков',     'Начальник склада',                    'Логистика',   'logistics', 'Москва',          'online',  'n.stupakov@tarvik.ru',        820_000,   '2019',  '+7 (901) 995-70-55', '770642790412'],
]);

// The departments: their heads, specialists and people in the field.
PEOPLE.push(...table<Person>()(
  ['id',  'name',                 'role',                      'dept',              'biz',       'city',            'status',  'email',                       'salary',  'since', 'ph',                 'iin'], [
  ['u21', 'Вадим Кутейкин',       'Системный администратор',   'IT',                'tech',      'Москва',          'online',  'v.kuteykin@tarvik.ru',        1_200_000, '2019',  '+7 (916) 204-37-15', '771026928487'],
  ['u22', 'Геннадий Рощупкин',    'Начальник службы охраны',   'Охрана',            'security',  'Москва',          'online',  'g.roshchupkin@tarvik.ru',     1_150_000, '2018',  '+7 (903) 518-60-42', '773195784427'],
  ['u23', 'Екатерина Мальгина',   'Руководитель закупок',      'Закупки',           'all',       'Москва',          'online',  'e.malgina@tarvik.ru',         1_300_000, '2019',  '+7 (925) 731-08-94', '772219944920'],
  ['u24', 'Руслан Хабибрахманов', 'Директор Tarvik Staff',     'Аутстаффинг',       'staff',     'Москва',          'busy',    'r.khabibrakhmanov@tarvik.ru', 1_600_000, '2020',  '+7 (917) 362-55-07', '770130495083'],
  ['u25', 'Ирина Залесская',      'Юрист',                     'Юридический отдел', 'all',       'Москва',          'online',  'i.zalesskaya@tarvik.ru',      1_250_000, '2021',  '+7 (926) 845-13-60', '770471778758'],
  ['u26', 'Светлана Кочубеева',   'Административный менеджер', 'АХО',               'all',       'Москва',          'online',  's.kochubeeva@tarvik.ru',      650_000,   '2020',  '+7 (909) 276-41-83', '770427439756'],
  ['u27', 'Полина Остапчук',      'Менеджер по качеству',      'Качество',          'cafe',      'Москва',          'away',    'p.ostapchuk@tarvik.ru',       840_000,   '2022',  '+7 (985) 490-72-16', '772272357981'],
  ['u28', 'Азиз Юлдошев',         'Курьер',                    'Доставка',          'logistics', 'Москва',          'online',  'a.yuldoshev@tarvik.ru',       420_000,   '2023',  '+7 (968) 153-29-70', '770218315250'],
  ['u29', 'Виктор Пахомкин',      'Охранник',                  'Охрана',            'security',  'Москва',          'online',  'v.pakhomkin@tarvik.ru',       360_000,   '2022',  '+7 (915) 607-84-31', '770829370783'],
  ['u30', 'Гузель Мингазова',     'Кладовщик-комплектовщик',   'Склад',             'logistics', 'Москва',          'online',  'g.mingazova@tarvik.ru',       390_000,   '2022',  '+7 (977) 328-16-59', '774009904481'],
  ['u31', 'Бахтияр Норматов',     'Комплектовщик, аутстафф',   'Аутстаффинг',       'staff',     'Москва',          'online',  'b.normatov@tarvik-staff.ru',  0,         '2024',  '+7 (958) 714-02-48', '771735863954'],
  ['u32', 'Егор Лапшенков',       'Курьер',                    'Доставка',          'logistics', 'Москва',          'online',  'e.lapshenkov@tarvik.ru',      410_000,   '2024',  '+7 (999) 482-63-05', '771577518060'],
  ['u33', 'Фаррух Назриев',       'Курьер',                    'Доставка',          'logistics', 'Москва',          'busy',    'f.nazriev@tarvik.ru',         400_000,   '2023',  '+7 (967) 035-91-27', '774710989968'],
  ['u34', 'Олег Старостенко',     'Старший смены охраны',      'Охрана',            'security',  'Москва',          'online',  'o.starostenko@tarvik.ru',     440_000,   '2019',  '+7 (910) 569-38-74', '770931040539'],
  ['u35', 'Андрей Вяземцев',      'Охранник',                  'Охрана',            'security',  'Санкт-Петербург', 'offline', 'a.vyazemtsev@tarvik.ru',      350_000,   '2023',  '+7 (921) 247-50-86', '774549957174'],
  ['u36', 'Наталья Бурцевич',     'Диспетчер доставки',        'Доставка',          'logistics', 'Москва',          'online',  'n.burtsevich@tarvik.ru',      520_000,   '2021',  '+7 (929) 801-44-12', '774309125817'],
  ['u37', 'Елена Гришутина',      'Бухгалтер',                 'Финансы',           'all',       'Москва',          'online',  'e.grishutina@tarvik.ru',      680_000,   '2021',  '+7 (919) 136-27-90', '771744578826'],
  ['u38', 'Михаил Карпинюк',      'Водитель-экспедитор',       'Логистика',         'logistics', 'Санкт-Петербург', 'busy',    'm.karpinyuk@tarvik.ru',       550_000,   '2020',  '+7 (911) 693-05-38', '770190413046'],
]));

/**
 * Has to come after the second table is pushed, or u21 to u38 would be missing, and before the
 * loop below, which calls `person` for the managers' names. It holds the row objects themselves,
 * so the fields that the loop adds later can be read through it. Nothing is added to it
 * afterwards: an id from outside these rows gives `undefined`, which the `!` in `person` hides
 * from the type.
 */
const STAFF = new Map(PEOPLE.map((p) => [p.id, p]));

/** One of the demo people, also once somebody has deleted them: `owner: person('u4').name`. */
export const person = (id: string): Person => STAFF.get(id)!;

/**
 * A Set keeps the first occurrence of each value in the order of insertion, so the list follows
 * the rows, and "Охрана" is the first department that the second table adds. It is computed once,
 * so a department given to somebody later doesn't appear in it.
 */
export const DEPTS = [...new Set(PEOPLE.map(({ dept }) => dept))];

/** The teams below the founder: a head, and who reports to that one. Everybody else reports to the founder. */
export const ORG_T: [head: string, team: string[]][] = [
  ['u2',  ['u17', 'u8']],
  ['u3',  ['u5', 'u9', 'u14', 'u18', 'u19', 'u16']],
  ['u4',  ['u10', 'u11']],
  ['u6',  []],
  ['u7',  ['u15']],
  ['u13', []],
  ['u12', ['u20']],
];

/** Days of vacation that are left, and where people work, both dealt out in turn. */
const VACATION = [24, 18, 12, 20, 9, 15, 22, 6];
/**
 * Indexes into `WORK_MODES`, read in a cycle of four: office, hybrid, office, remote. Half of the
 * places are thus in the office.
 */
const MODES = [0, 1, 0, 2];
PEOPLE.forEach((p, i) => {
  // The first team that lists this id gives the head. When none does, the empty array leaves
  // `head` undefined and the default steps in. So u17 gets u2, while u21, who is in no team, gets
  // u1, and so does u2, who heads a team but belongs to none.
  const [head = 'u1'] = ORG_T.find(([, team]) => team.includes(p.id)) ?? [];
  // Stores the manager's name and not the id, so renaming a manager means updating these rows too.
  // The founder gets an empty string, so test this field for truth and not for `undefined`.
  p.mgr = p.id === 'u1' ? '' : person(head).name;
  p.contract = 'Трудовой договор';
  // For u6 the index is 5, 5 % 4 is 1 and `MODES[1]` is 1, which gives "Гибрид".
  p.mode = WORK_MODES[MODES[i % 4]];
  // The step of 5 has no common factor with 8, so eight people in a row get eight different
  // entries before the pattern repeats. The indexes run 3, 0, 5, 2 and so on, which gives the
  // first four people 20, 24, 15 and 12 days.
  p.vac = VACATION[(5 * i + 3) % 8];
  // A new array for each person, so that a skill added to one doesn't show up with the others.
  p.skills = [];
  // Comes last, so `demoAccount` receives a row whose other fields are already set, and whatever
  // it returns replaces fields of the same name. Writing into the existing object, instead of
  // making a new one, keeps the array and the map on the same row.
  Object.assign(p, demoAccount(p));
});

/** The current user: a row of `PEOPLE`, changed by `setMe` alone. */
export let ME: Person = PEOPLE[0];

/**
 * Importers see `ME` as a live binding that they can't assign to, which is why the change has to
 * go through this function. A value that was read from `ME` and stored earlier still points to the
 * previous person. The row is kept by reference, so pass the object from `PEOPLE` itself: with a
 * copy, later edits of the one would not reach the other.
 */
export const setMe = (row: Person): void => {
  ME = row;
};
