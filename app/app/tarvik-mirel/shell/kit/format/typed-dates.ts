import { addDays, daysFromToday, isoDay, monthDay, monthOn, today0, WEEKDAYS } from './days.ts';
import { FEW } from './typed.ts';

const SOME = Object.keys(FEW).join('|');

const NAMED_DAYS: Record<string, number> = { позавчера: -2, вчера: -1, сегодня: 0, завтра: 1, послезавтра: 2 };
const AHEAD = String.raw`через (?:день|неделю|месяц|(?:\d{1,3}|${SOME}) (?:день|дня|дней|недел[юиь]|месяц(?:а|ев)?))`;

/** How the word for a month may begin in typed text, in every case. */
const MONTHS = 'янв фев мар апр ма[йя] июн июл авг сен окт ноя дек'.split(' ');
const MONTH_WORDS = MONTHS.map((start) => new RegExp(`^${start}`));

const PERIOD_END = `кон(?:ец|ца|це|цу) (?:недели|месяца|квартала|года|(?:${MONTHS.join('|')})[а-яё]*)`;
const WEEKDAY = 'воскресень[еюя]|понедельник[ау]?|вторник[ау]?|сред[ауеы]|четверг[ау]?|пятниц[ауеы]|суббот[ауеы]';

/** The words by which people name a day, for expressions that look for one in a text. */
export const DAY_WORDS = `${Object.keys(NAMED_DAYS).join('|')}|${AHEAD}|${PERIOD_END}|${WEEKDAY}`;
const NAMED_DAY = new RegExp(String.raw`^(${DAY_WORDS})(?:, \d?\d:\d\d)?$`);

/** What stands before a day in a sentence: "до 15 февраля", "к пятнице". */
const BEFORE_DAY = /^(?:до|ко?|на|во?) /;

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

/** The last day of this week, month, quarter or year, or of the next month that has the name. */
function endOf(period: string): Date {
  const today = today0();
  if (period === 'недели') return addDays(today, (7 - today.getDay()) % 7);
  const now = today.getMonth();
  const named = MONTH_WORDS.findIndex((word) => word.test(period));
  const last = named < 0 ? { месяца: now, квартала: now - (now % 3) + 2, года: 11 }[period]! : named;
  return monthDay(today, ((last - now + 12) % 12) + 1, 0);
}

/** Reads a day that is named by words, and nothing else but a time behind it: "сегодня, 14:05". */
function namedDay(text: string): Date | null {
  const [, name] = NAMED_DAY.exec(text) ?? [];
  if (!name) return null;
  const today = today0();
  if (name in NAMED_DAYS) return addDays(today, NAMED_DAYS[name]);
  if (name.startsWith('кон')) return endOf(name.split(' ')[1]);
  const [, number = 1, unit] = /^через (?:(\S+) )?(д|н|м)/.exec(name) ?? [];
  if (unit) {
    const some = FEW[number] ?? Number(number);
    return unit === 'м' ? monthOn(today, some) : addDays(today, some * (unit === 'д' ? 1 : 7));
  }
  // Whoever means today says so.
  const weekday = WEEKDAYS.findIndex((day) => day.toLowerCase().startsWith(name.slice(0, 3)));
  return addDays(today, ((weekday - today.getDay() + 6) % 7) + 1);
}

/** Reads a date in any form that people type or records keep; null when it is none. */
export function parseRu(value: unknown): Date | null {
  if (value == null || value === '') return null;
  if (value instanceof Date) return value;
  if (typeof value === 'number') return new Date(value);
  const text = String(value).trim().toLowerCase().replace(BEFORE_DAY, '');
  if (/^\D/.test(text)) return namedDay(text);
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
  return new RegExp(`^(${same.join('|')})`).test(text.trim().toLowerCase().replace(BEFORE_DAY, '')) ? date : null;
}
