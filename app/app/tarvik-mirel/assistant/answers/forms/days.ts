import { addDays, DAY_WORDS, daysFromToday, isoDay, MONTHS_G, monthOn, parseRu, today0, typedDay } from '#kit';
import { isClock } from '../../tools/typed.ts';
import { wordsOf } from '../../wording/words.ts';
import { ROUBLES, SIZE } from './amount.ts';
import { ALONE, type Rule } from './sentence.ts';

const DATE = String.raw`\d\d?\.\d\d?(?:\.\d{2,4})?(?!\s*(?:${SIZE}|${ROUBLES}))|\d\d?\s(?:${MONTHS_G.join('|')})(?:\s\d{4})?`;
export const DAY_PATTERN = String.raw`(?<!ч[её]рн\p{L}+\s)(?:${DAY_WORDS}|${DATE})`;

/**
 * The first day of that name since then. People plan for days to come, while the kit takes the nearest one: in January,
 * "1 октября" was last year.
 */
export function since(first: Date, day: string): string {
  const date = parseRu(day);
  return date && date < first && /^\d\d?(?:\.\d\d?|\s\D+)$/.test(day) ? isoDay(monthOn(date, 12)) : day;
}

/** "с 10 по 20 января", "на неделю с понедельника". */
export const span: Rule = (sentence, fields) => {
  const [from, to] = fields.filter(({ t, req }) => t === 'date' && req);
  if (!to || fields.some(({ due }) => due)) return {};
  const dates = (start?: string, end?: string) => ({ [from.k]: start, [to.k]: end });
  // Whoever is ill may say so later.
  const lately = addDays(today0(), -60);
  const [, start, end] = sentence.take(String.raw`(${DAY_PATTERN}|\d\d?)\s*(?:по|до|[-–—])\s*(${DAY_PATTERN})`) ?? [];
  if (start) {
    // The month of both may stand behind the second: "с 10 по 20 января".
    const begin = since(lately, /^\d+$/.test(start) ? end.replace(/^\d+/, start) : start);
    return dates(begin, since(parseRu(begin)!, end));
  }
  const [, isStart, isEnd] =
    new RegExp(String.raw`(?<!\p{L})(?:(со?)|(до|по))\s+${DAY_PATTERN}`, 'iu').exec(sentence.rest) ?? [];
  const [named] = sentence.take(DAY_PATTERN) ?? [];
  if (!named) return dates();
  const day = since(lately, named);
  const [, long] = sentence.take(String.raw`((?:\S+\s)?(?:день|дня|дней|недел[юиь]))`) ?? [];
  const days = long && parseRu(`через ${long}`);
  if (days) return dates(isoDay(parseRu(day)!), isoDay(addDays(parseRu(day)!, daysFromToday(days) - 1)));
  return dates(isEnd ? undefined : day, isStart ? undefined : day);
};

/** By when. Other days belong to what is to be done: "счёт от 12 января". */
export const due: Rule = (sentence, fields) => {
  const f = fields.find((field) => field.due);
  const days = new RegExp(String.raw`(?<![\p{L}\d]|(?<!\p{L})(?:от|за|со?)\s)${DAY_PATTERN}(?![\p{L}\d])`, 'giu');
  const day = f && sentence.rest.match(days)?.find(typedDay);
  if (!day) return {};
  // "Оплатить до", "закрыть до"
  const called = ['срок', ...wordsOf(f.l).filter((word) => word.length > 3)].map((word) => word.slice(0, 5));
  sentence.take(day, called.join('|'));
  return { [f.k]: since(today0(), day) };
};

export const time: Rule = (sentence, fields) => {
  const f = fields.find(isClock);
  const hour = String.raw`(?<=(?<!\p{L})в\s)(?:[89]|1\d|2[0-3])`;
  const [text] = (f && sentence.take(String.raw`\d?\d:\d\d|${hour}(?:[.-][0-5]\d)?${ALONE}`)) ?? [];
  return text ? { [f!.k]: /^\d+$/.test(text) ? `${text}:00` : text.replace(/[.-]/, ':') } : {};
};
