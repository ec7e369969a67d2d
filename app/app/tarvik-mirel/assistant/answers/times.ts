import { DAY_WORDS, MONTHS_G, MONTHS_N, monthDay, today0, typedDay } from '#kit';
import { formsOf } from '../wording/words.ts';

const dayWord = new RegExp(DAY_WORDS, 'i');

/** The day that a question names by a word: "завтра", "в субботу". */
export const dayIn = (question: string): Date | null => typedDay(dayWord.exec(question)?.[0] ?? '');

/** Single days, and spans that nobody counts by themselves. */
const OTHER = new RegExp(
  String.raw`вчера|\d\.\d\d|\d (?:${MONTHS_G.join('|')})|полго|полуго|[2-9] месяц|[IV] квартал|(?:\d|перв|втор|трет|четв|прошл|предыдущ)[\p{L}-]* (?:квартал|недел|год)`,
  'iu',
);
const isThis = /(?:эт|текущ)\p{L}+ месяц|начала месяца/iu;
const isLast = /(?:прошл|предыдущ)\p{L}+ месяц/iu;

/**
 * How many months ago the months were that a question names. NaN stands for a time that is no month of the last twelve:
 * a day, the second quarter, another year.
 */
export function monthsAgo(question: string): number[] {
  if (isThis.test(question)) return [0];
  if (isLast.test(question)) return [1];
  if (OTHER.test(question)) return [Number.NaN];
  const today = today0();
  const named = MONTHS_N.flatMap((name, month) =>
    formsOf(name)(question) ? (today.getMonth() - month + 12) % 12 : [],
  );
  const year = Number(/20\d\d/.exec(question)?.[0]);
  if (!year) return named;
  return named.length && named.every((ago) => monthDay(today, -ago).getFullYear() === year) ? named : [Number.NaN];
}

/** Begins an answer that is for another time than the question. */
export const OTHER_TIME = 'Отдельно за это время данных нет. ';
