/*
 * Holds the vacancies, the candidates for them and the labels of their statuses. The two lists are
 * tied by the vacancy's title: the first two titles are read from `VACANCIES` and put into the
 * candidate rows, so the vacancies must be built first and those two must stay on top. What is
 * settled with a candidate, an interview or an offer, stands apart from the table and is merged in
 * by the candidate's ID.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

/** The site where vacancies are published. */
export const JOB_BOARD = 'kadrovia.ru';

/** An open position. Candidates refer to it by the title. */
export interface Vacancy {
  id: string;
  /**
   * The key by which candidates find their vacancy, so it should be unique. Changing it later
   * doesn't change the `v` of candidates, who hold the text and not a reference.
   */
  t: string;
  biz: string;
  city: string;
  /** Where one works: in the office, at home or both. */
  mode: string;
  /** The most that is paid a month. */
  sal?: number;
  /** The recruiter. */
  hr: string;
  st: 'open' | 'pause' | 'closed';
  /** Applicants, as long as no candidate is in the list. */
  c: number;
  /** The day on which it was opened. */
  since: string;
  desc?: string;
}

export const VAC_ST: Status<Vacancy['st']>[] = [
  ['open',   'Открыта',  'ok'],
  ['pause',  'На паузе', 'warn'],
  ['closed', 'Закрыта',  'mute'],
];

/**
 * Candidates depend on the order of the first two rows; new vacancies belong below them. `sal` is
 * the upper limit, and the offers to c1 and c2 reach it exactly: 1,900,000 and 1,400,000.
 */
export const VACANCIES: Vacancy[] = daily(() => table<Vacancy>()(
  ['id',    't',                      'biz',       'city',            'mode',   'sal',     'hr',              'st',   'c', 'since'], [
  ['vc101', 'Senior Go-разработчик',  'tech',      'Москва',          'Гибрид', 1_900_000, person('u6').name, 'open', 48, dateStr(-34)],
  ['vc102', 'Продуктовый дизайнер',   'tech',      'Москва',          'Гибрид', 1_400_000, person('u6').name, 'open', 41, dateStr(-21)],
  ['vc103', 'Управляющий кофейней',   'cafe',      'Москва',          'Офис',   800_000,   person('u6').name, 'open', 19, dateStr(-27)],
  ['vc104', 'Водитель-экспедитор',    'logistics', 'Санкт-Петербург', 'Офис',   450_000,   person('u6').name, 'open', 37, dateStr(-12)],
  ['vc105', 'Менеджер маркетплейсов', 'retail',    'Москва',          'Офис',   600_000,   person('u6').name, 'open', 31, dateStr(-16)],
  ['vc106', 'Видеопродюсер',          'media',     'Москва',          'Офис',   700_000,   person('u6').name, 'open', 22, dateStr(-9)],
  ['vc107', 'Специалист поддержки',   'retail',    'Москва',          'Офис',   400_000,   person('u6').name, 'open', 27, dateStr(-5)],
]));

export interface Candidate {
  id: string;
  n: string;
  /** The vacancy's title. */
  v: string;
  st: 'new' | 'screen' | 'iv' | 'offer' | 'hired' | 'rej';
  src?: string;
  /**
   * Text with its unit, such as "8 лет". Sorted as strings, "11 лет" would come before "2 года",
   * so a comparison has to take the number out first.
   */
  exp?: string;
  /** What the candidate wants to earn a month. */
  sal?: number;
  em?: string;
  ph?: string;
  /** The assistant's mark, 0 to 100. */
  score: number;
  /** The interview: day, time and who asks. */
  ivd?: string;
  /**
   * Hours and minutes as text, such as "15:30"; the day is in `ivd`.
   */
  ivt?: string;
  /**
   * Names of people, not their IDs.
   */
  ivw?: string[];
  /** The offered pay a month, and the first day of work. */
  offer?: number;
  /**
   * May still lie ahead for somebody already hired: c10 starts a week after the current day.
   */
  start?: string;
  rejWhy?: string;
  note?: string;
}

/**
 * In the order of the hiring steps, with the refusal last. The first three share a tone, so only
 * the label tells them apart.
 */
export const CAND_ST: Status<Candidate['st']>[] = [
  ['new',    'Отклик',   'info'],
  ['screen', 'Скрининг', 'info'],
  ['iv',     'Интервью', 'info'],
  ['offer',  'Оффер',    'acc'],
  ['hired',  'Нанят',    'ok'],
  ['rej',    'Отказ',    'err'],
];

/**
 * Uses the same constant as the candidate rows, so a new name for the job board reaches both.
 */
export const CAND_SRC = [JOB_BOARD, 'Хабр Карьера', 'Сайт', 'Рекомендация', 'ВКонтакте', 'Telegram'];

/**
 * Taken by position: a row inserted above either of them would silently move candidates to another
 * vacancy.
 */
const [GO, DESIGN] = VACANCIES.map(({ t }) => t);

/** What is settled with those who have come further. */
const agreed = (): Record<string, Partial<Candidate>> => ({
  c1:  { offer: 1_900_000, start: dateStr(21) },
  c2:  { offer: 1_400_000, start: dateStr(14) },
  c3:  { ivd: dateStr(1), ivt: '11:00', ivw: [person('u6').name, person('u3').name] },
  c4:  { ivd: dateStr(2), ivt: '15:30', ivw: [person('u6').name, person('u9').name] },
  c7:  { offer: 1_700_000, start: dateStr(28) },
  c10: { offer: 1_800_000, start: dateStr(7) },
});

/**
 * The settled details are spread last, so they would win over a column of the same name. For c5
 * there is no entry, and spreading undefined adds nothing. c3 gets its interview for the next day
 * at 11:00. `agreed` is a function so that its dates are worked out together with the table.
 */
export const CANDS: Candidate[] = daily(() => table<Candidate>()(
  ['id',  'n',                   'v',    'st',     'score', 'src',          'exp',     'sal',     'em',                       'ph'], [
  ['c1',  'Глеб Истратов',       GO,     'offer',  92,      'Хабр Карьера', '8 лет',   1_690_000, 'gleb1@pochtaria.ru',       '+7 (905) 100-00-00'],
  ['c2',  'Вероника Лаптинская', DESIGN, 'offer',  88,      'Рекомендация', '6 лет',   1_630_000, 'veronika2@pochtaria.ru',   '+7 (905) 100-54-13'],
  ['c3',  'Рустам Бикташев',     GO,     'iv',     86,      JOB_BOARD,      '5 лет',   1_600_000, 'rustam3@pochtaria.ru',     '+7 (905) 101-08-26'],
  ['c4',  'Ксения Обручева',     DESIGN, 'iv',     79,      JOB_BOARD,      '4 года',  1_510_000, 'kseniya4@pochtaria.ru',    '+7 (905) 101-62-39'],
  ['c5',  'Матвей Столбунов',    GO,     'screen', 77,      'Telegram',     '4 года',  1_480_000, 'matvey5@pochtaria.ru',     '+7 (905) 102-16-52'],
  ['c6',  'Злата Корзинкина',    DESIGN, 'screen', 71,      'Сайт',         '3 года',  1_390_000, 'zlata6@pochtaria.ru',      '+7 (905) 102-70-65'],
  ['c7',  'Тигран Авакумян',     GO,     'offer',  90,      'Рекомендация', '9 лет',   1_660_000, 'tigran7@pochtaria.ru',     '+7 (905) 103-24-78'],
  ['c8',  'Платон Ежевикин',     GO,     'new',    68,      'ВКонтакте',    '2 года',  1_350_000, 'platon8@pochtaria.ru',     '+7 (905) 103-78-91'],
  ['c9',  'Эвелина Саркисова',   DESIGN, 'new',    82,      JOB_BOARD,      '5 лет',   1_550_000, 'evelina9@pochtaria.ru',    '+7 (905) 104-33-04'],
  ['c10', 'Ярослав Горностаев',  GO,     'hired',  94,      'Хабр Карьера', '11 лет',  1_720_000, 'yaroslav10@pochtaria.ru',  '+7 (905) 104-87-17'],
]).map((r) => ({ ...r, ...agreed()[r.id] })));
