import { addDays, DAY, daysFromToday, monthDay, today0 } from './days.ts';
import { parseRu } from './typed-dates.ts';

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

/** A date as records keep it: "7 мар", with the year where a reader could take it for another year's: "27 дек 2025". */
export function dStore(date: Date | null | undefined): string {
  if (!date) return '';
  const clear = date.getFullYear() === new Date().getFullYear() && Math.abs(daysFromToday(date)) <= 150;
  return clear ? dayMonth(date) : `${dayMonth(date)} ${date.getFullYear()}`;
}

/** Today plus that many days, as records keep it. */
export const dateStr = (days: number): string => dStore(addDays(today0(), days));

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

/** "3 окт – 5 окт", or just the one day; "с 3 окт", as long as the end is open. */
export function fmtSpan(from: unknown, to: unknown): string {
  const [first, last] = [fmtD(from), fmtD(to)];
  if (!from !== !to) return from ? `с ${first}` : `по ${last}`;
  return first === last ? first : `${first} – ${last}`;
}

/** The moment so many minutes before now, for what the demo data let have happened just before the start. */
export const minutesAgo = (minutes: number): number => Date.now() - minutes * 60_000;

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

/** The same in a word or two, where there is little room: "5 мин", "2 ч", "вчера", "3 дн.", "3 окт". */
export function age(time: number): string {
  const minutes = Math.floor((Date.now() - time) / 60_000);
  if (minutes < 1) return 'только что';
  if (minutes < 60) return `${minutes} мин`;
  const date = new Date(time);
  const days = -Math.floor(daysFromToday(date));
  if (days < 1) return `${Math.floor(minutes / 60)} ч`;
  if (days === 1) return 'вчера';
  return days < 7 ? `${days} дн.` : withYear(date);
}

/** The time of a moment that is past, with the day where that isn't today. */
export const timeOf = (at: number): string => (at < today0().getTime() ? ago(at) : hhmm(new Date(at)));

const WEEK_AGO = [
  'прошлому воскресенью',
  'прошлому понедельнику',
  'прошлому вторнику',
  'прошлой среде',
  'прошлому четвергу',
  'прошлой пятнице',
  'прошлой субботе',
];

/** The day that today is compared with: on a Friday "к прошлой пятнице". */
export const toWeekAgo = (): string => `к ${WEEK_AGO[new Date().getDay()]}`;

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
