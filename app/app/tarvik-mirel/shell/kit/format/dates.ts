export const MONTHS = ['янв', 'фев', 'мар', 'апр', 'май', 'июн', 'июл', 'авг', 'сен', 'окт', 'ноя', 'дек'];
export const MONTHS_C = ['Янв', 'Фев', 'Мар', 'Апр', 'Май', 'Июн', 'Июл', 'Авг', 'Сен', 'Окт', 'Ноя', 'Дек'];
export const MONTHS_N = [
  'Январь',
  'Февраль',
  'Март',
  'Апрель',
  'Май',
  'Июнь',
  'Июль',
  'Август',
  'Сентябрь',
  'Октябрь',
  'Ноябрь',
  'Декабрь',
];
export const MONTHS_G = [
  'января',
  'февраля',
  'марта',
  'апреля',
  'мая',
  'июня',
  'июля',
  'августа',
  'сентября',
  'октября',
  'ноября',
  'декабря',
];

/** By the numbers that dates have for them. */
export const WEEKDAYS = ['Воскресенье', 'Понедельник', 'Вторник', 'Среда', 'Четверг', 'Пятница', 'Суббота'];

/** How the word for a month may begin in typed text, in every case. */
const MONTH_WORDS = [/^янв/, /^фев/, /^мар/, /^апр/, /^ма[йя]/, /^июн/, /^июл/, /^авг/, /^сен/, /^окт/, /^ноя/, /^дек/];

const DAY = 86_400_000;

/** Today at midnight. */
export function today0(): Date {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate());
}

/** The same time of day that many calendar days later. */
export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

/** A day of the month which lies that many months from the date's. Day 0 is the last one of the month before. */
export const monthDay = (date: Date, months: number, day = 1): Date =>
  new Date(date.getFullYear(), date.getMonth() + months, day);

const daysFromToday = (date: Date): number => (date.getTime() - today0().getTime()) / DAY;

export const dayMonth = (date: Date): string => `${date.getDate()} ${MONTHS[date.getMonth()]}`;

/** "25 января" */
export const spokenDay = (date: Date): string => `${date.getDate()} ${MONTHS_G[date.getMonth()]}`;

/** The month that many months from now: "октябрь", of "к" "октябрю", of "в" "октябре". */
export function monthName(months = 0, form: 'nominative' | 'dative' | 'prepositional' = 'nominative'): string {
  const month = monthDay(today0(), months).getMonth();
  if (form === 'nominative') return MONTHS_N[month].toLowerCase();
  return MONTHS_G[month].replace(/.$/, (end) => (form === 'prepositional' ? 'е' : end === 'а' ? 'у' : 'ю'));
}

const withYear = (date: Date): string =>
  date.getFullYear() === new Date().getFullYear() ? dayMonth(date) : `${dayMonth(date)} ${date.getFullYear()}`;

/** "09:05" */
export const hhmm = (date: Date): string =>
  `${String(date.getHours()).padStart(2, '0')}:${String(date.getMinutes()).padStart(2, '0')}`;

/** "2026-09-01", by the local clock: texts of this form compare as their dates do. */
export const isoDay = (date: Date): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');

/** A date as records keep it: "7 мар", with the year where a reader could take it for another year's: "27 дек 2025". */
export function dStore(date: Date | null | undefined): string {
  if (!date) return '';
  const clear = date.getFullYear() === new Date().getFullYear() && Math.abs(daysFromToday(date)) <= 150;
  return clear ? dayMonth(date) : `${dayMonth(date)} ${date.getFullYear()}`;
}

/** Today plus that many days, as records keep it. */
export const dateStr = (days: number): string => dStore(addDays(today0(), days));

/** Of two digits, the year that is meant: nobody plans for 2085, but people were born in 1985. */
const fullYear = (year: number): number =>
  year > 99 ? year : year + (year + 2000 > new Date().getFullYear() + 20 ? 1900 : 2000);

/** The day of that name that lies near, when nobody says its year. */
function nearest(month: number, day: number): Date {
  const year = new Date().getFullYear();
  const date = new Date(year, month, day);
  if (daysFromToday(date) < -150) return new Date(year + 1, month, day);
  if (daysFromToday(date) > 210) return new Date(year - 1, month, day);
  return date;
}

/** Reads a date in any form that people type or records keep; null when it is none. */
export function parseRu(value: unknown): Date | null {
  if (value == null || value === '') return null;
  if (value instanceof Date) return value;
  if (typeof value === 'number') return new Date(value);
  const text = String(value).trim().toLowerCase();
  const near = /^(вчера|сегодня|завтра)/.exec(text);
  if (near) return addDays(today0(), { вчера: -1, сегодня: 0, завтра: 1 }[near[1]] ?? 0);
  const ahead = /^через (?:(\d{1,3}) )?(д|недел)/.exec(text);
  if (ahead) return addDays(today0(), Number(ahead[1] ?? 1) * (ahead[2] === 'д' ? 1 : 7));
  const iso = /^(\d{4})-(\d\d)-(\d\d)/.exec(text);
  if (iso) return new Date(+iso[1], +iso[2] - 1, +iso[3]);
  const dotted = /^(\d\d?)[./](\d\d?)(?:[./](\d{2,4})|$)/.exec(text);
  if (dotted) {
    const [, day, month, year] = dotted;
    return year ? new Date(fullYear(+year), +month - 1, +day) : nearest(+month - 1, +day);
  }
  const spoken = /^(\d\d?)\s+([а-яё]+)\.?(?:\s+(\d{4}))?/.exec(text);
  if (!spoken) return null;
  const month = MONTH_WORDS.findIndex((word) => word.test(spoken[2]));
  if (month < 0) return null;
  return spoken[3] ? new Date(+spoken[3], month, +spoken[1]) : nearest(month, +spoken[1]);
}

/** Reads a date that has to be a day that exists, while `parseRu` takes a 31st of April for the 1st of May. */
export function typedDay(text: string): Date | null {
  const date = parseRu(text);
  if (!date) return null;
  const [year, month, day] = isoDay(date).split('-');
  const same = [
    `${year}-${month}-${day}(?!\\d)`,
    `0?${+day}[./]0?${+month}([./](\\d\\d)?${year.slice(-2)}(?!\\d)|$)`,
    `0?${+day}\\s[^\\d,]*(${year}(?!\\d)|,|$)`,
    // "завтра"
    '\\D',
  ];
  return new RegExp(`^(${same.join('|')})`).test(text.trim()) ? date : null;
}

const NEAR = ['вчера', 'сегодня', 'завтра'];

/** Today plus that many days, the days around today by name. */
const nearDay = (days: number): string => NEAR[days + 1] ?? dateStr(days);

const KEPT_DATE = new RegExp(
  `^(?:(${NEAR.join('|')})|(\\d\\d?) (${MONTHS.join('|')})(?: (\\d{4}))?)(, \\d\\d:\\d\\d)?$`,
);

/** Whether a text is nothing but a date or moment in that form. */
export const isKeptDate = (text: string): boolean => KEPT_DATE.test(text);

/**
 * Says today what a date or moment that records keep has said on the day when it was written: of "5 авг" and
 * "сегодня, 14:05" a year later there is "5 авг 2026" and "28 дек 2026, 14:05". Other texts come back as they are.
 */
export function carryDate(text: string, written: Date): string {
  const [, near, day, month, year, time = ''] = KEPT_DATE.exec(text) ?? [];
  if (near) {
    return nearDay(Math.floor(daysFromToday(addDays(written, NEAR.indexOf(near) - 1)))) + time;
  }
  if (!day) return text;
  const date = new Date(Number(year ?? written.getFullYear()), MONTHS.indexOf(month), Number(day));
  // Without its year, the nearest such day was meant.
  const away = (date.getTime() - written.getTime()) / DAY;
  if (!year && Math.abs(away) > 183) date.setFullYear(date.getFullYear() - Math.sign(away));
  return dStore(date) + time;
}

/** Whether two stored dates mean the same day. */
export function sameDay(a: unknown, b: unknown): boolean {
  const [first, second] = [parseRu(a), parseRu(b)];
  return !!first && first.toDateString() === second?.toDateString();
}

/** Whole days from today to the date; null when it can't be read. */
export function dDiff(value: unknown): number | null {
  const date = parseRu(value);
  return date && Math.round(daysFromToday(date));
}

/** A date for display; with `rel`, the days around today by name. What can't be read is shown as it is. */
export function fmtD(value: unknown, options: { rel?: boolean } = {}): string {
  if (value == null || value === '') return '—';
  const date = parseRu(value);
  if (!date) return String(value);
  const near = options.rel && { '-1': 'вчера', '0': 'сегодня', '1': 'завтра' }[String(Math.round(daysFromToday(date)))];
  return near || withYear(date);
}

/** "3 окт – 5 окт", or just the one day. */
export function fmtSpan(from: unknown, to: unknown): string {
  const [first, last] = [fmtD(from), fmtD(to)];
  return first === last ? first : `${first} – ${last}`;
}

/** How long ago a moment was: "5 мин назад", "вчера, 18:20", "3 окт, 09:15". */
export function ago(time: number | null | undefined): string {
  if (!time) return '';
  const minutes = (Date.now() - time) / 60_000;
  if (minutes < 0.75) return 'только что';
  if (minutes < 60) return `${Math.max(1, Math.round(minutes))} мин назад`;
  const date = new Date(time);
  const days = Math.floor(daysFromToday(date));
  return `${days >= 0 ? 'сегодня' : days === -1 ? 'вчера' : withYear(date)}, ${hhmm(date)}`;
}

/** "сегодня, 14:05" */
export const nowT = (): string => `сегодня, ${hhmm(new Date())}`;

/**
 * A moment in demo data that has to be past: that time of today, or of so many days ago. Until the clock has come to
 * `until` it lies one day further back. Moments that share their `until` stay in order.
 */
export const earlier = (time: string, until = time, days = 0): string =>
  `${nearDay(until <= hhmm(new Date()) ? -days : -days - 1)}, ${time}`;

/** Labels of the last `n` days, today last. */
export const lastNDays = (n: number): string[] =>
  Array.from({ length: n }, (_, i) => dayMonth(addDays(today0(), i - n + 1)));

/** Names of the last `n` months, the current one last, or `ahead` before the last. */
export const lastNMonths = (n: number, ahead = 0): string[] =>
  Array.from({ length: n }, (_, i) => MONTHS_C[monthDay(today0(), ahead + i - n + 1).getMonth()]);
