import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

export const RU_CIT = ['Россия', 'Казахстан', 'Кыргызстан', 'Беларусь', 'Армения', 'Узбекистан', 'Таджикистан'];
/** Whose citizens work without a patent. */
export const RU_EAEU = ['Казахстан', 'Кыргызстан', 'Беларусь', 'Армения'];

export const RU_DOCS = [
  'Паспорт РФ',
  'Паспорт РК (ЕАЭС)',
  'Паспорт КР (ЕАЭС)',
  'Патент',
  'РВП',
  'ВНЖ',
  'Удостоверение охранника',
];

/** Somebody whom one of the companies employs. */
export interface Worker {
  id: string;
  n: string;
  /** The id of the employer. */
  org: string;
  /** The job. */
  pos: string;
  /** The citizenship, one of `RU_CIT`. */
  cit: string;
  /** The paper that allows to work, one of `RU_DOCS`, and its last day. */
  doc: string;
  docTo: string;
  hire: string;
  /** The notice to the Interior Ministry. */
  mvd: 'na' | 'due' | 'sent' | 'late';
  /** The report on the hiring to the Social Fund. */
  efs: 'due' | 'sent';
  /** Liable to military service. */
  mil: boolean;
  /** Roubles a month before tax. */
  sal: number;
  st: 'active' | 'fired';
}

export const RUEMP_MVD: Status<Worker['mvd']>[] = [
  ['na',   'Не требуется', 'mute'],
  ['due',  'Нужно подать', 'warn'],
  ['sent', 'Подано',       'ok'],
  ['late', 'Просрочено',   'err'],
];
export const RUEMP_EFS: Status<Worker['efs']>[] = [
  ['due',  'Не отправлена', 'warn'],
  ['sent', 'Отправлена',    'ok'],
];
export const RUEMP_ST: Status<Worker['st']>[] = [
  ['active', 'Работает', 'ok'],
  ['fired',  'Уволен',   'mute'],
];

/** The head of the trading company and its lawyer are on the holding's staff as well. */
const [head, lawyer] = [person('u4'), person('u25')];

export const RUEMP: Worker[] = daily(() => table<Omit<Worker, 'efs' | 'st'>>()(
  ['id',     'n',                   'org',   'pos',                           'cit',         'doc',                     'docTo',     'hire',        'mvd',  'mil', 'sal'], [
  ['РС-001', 'Дина Хасанова',       'ЮЛ-02', 'Бариста-кассир',                'Россия',      'Паспорт РФ',              '',          dateStr(-40),  'na',   false, 85_000],
  ['РС-002', 'Айгерим Сатыбалдина', 'ЮЛ-02', 'Управляющая кофейнями',         'Казахстан',   'Паспорт РК (ЕАЭС)',       '',          dateStr(-1),   'due',  false, 160_000],
  ['РС-003', 'Жасур Эргашев',       'ЮЛ-03', 'Кладовщик',                     'Узбекистан',  'Патент',                  dateStr(40), dateStr(-120), 'sent', false, 72_000],
  ['РС-004', 'Далер Мирзоев',       'ЮЛ-03', 'Грузчик',                       'Таджикистан', 'Патент',                  dateStr(-3), dateStr(-200), 'sent', false, 64_000],
  ['РС-005', head.name,             'ЮЛ-01', 'Генеральный директор',          'Казахстан',   'Паспорт РК (ЕАЭС)',       '',          dateStr(-300), 'sent', false, head.salary],
  ['РС-006', lawyer.name,           'ЮЛ-01', 'Юрист и ответственный за ПДн',  'Россия',      'Паспорт РФ',              '',          dateStr(-280), 'na',   false, lawyer.salary],
  ['РС-007', 'Глеб Сорочинский',    'ЮЛ-01', 'Продавец-консультант',          'Россия',      'Паспорт РФ',              '',          dateStr(-20),  'na',   true,  78_000],
  ['РС-008', 'Нурлан Токтогулов',   'ЮЛ-05', 'Охранник',                      'Кыргызстан',  'Паспорт КР (ЕАЭС)',       '',          dateStr(-6),   'sent', false, 70_000],
  ['РС-009', 'Семён Верещак',       'ЮЛ-05', 'Охранник',                      'Россия',      'Удостоверение охранника', dateStr(25), dateStr(-500), 'na',   true,  74_000],
  ['РС-010', 'Дамир Жумабеков',     'ЮЛ-06', 'Продавец островка',             'Казахстан',   'Паспорт РК (ЕАЭС)',       '',          dateStr(-60),  'late', false, 68_000],
]).map((r) => ({ ...r, efs: 'sent', st: 'active' })));

/** Somebody self-employed who works for the holding. */
export interface Contractor {
  id: string;
  n: string;
  inn: string;
  /** For how many months. */
  mo: number;
  /** Was on our staff within the last two years. */
  former: boolean;
  /** Works by a schedule, as staff does. */
  reg: boolean;
  /** Roubles a month. */
  sum: number;
  /** How many receipts we have had, and whether that of the last payment is missing. */
  checks: number;
  miss: 0 | 1;
  st: 'ok' | 'lost';
}

export const RUSME_ST: Status<Contractor['st']>[] = [
  ['ok',   'Самозанятый',  'ok'],
  ['lost', 'Снят с учёта', 'err'],
];

export const RUSME: Contractor[] = table<Contractor>()(
  ['id',      'n',                 'inn',          'mo', 'former', 'reg', 'sum',  'checks', 'miss', 'st'], [
  ['НПД-101', 'Вероника Щедрина',  '770123456703', 3,    false,    false, 84_000, 6,        0,      'ok'],
  ['НПД-102', 'Артур Галстян',     '771234567859', 11,   false,    true,  96_000, 11,       0,      'ok'],
  ['НПД-103', 'Кирилл Безбородов', '772345678901', 2,    true,     false, 52_000, 2,        0,      'ok'],
  ['НПД-104', 'Лейла Мамедова',    '500123456750', 5,    false,    false, 61_000, 4,        0,      'lost'],
  ['НПД-105', 'Тихон Ярыгин',      '773456789013', 1,    false,    false, 18_000, 1,        1,      'ok'],
  ['НПД-106', 'Злата Криворучко',  '774567890116', 4,    false,    false, 47_000, 3,        0,      'ok'],
]);
