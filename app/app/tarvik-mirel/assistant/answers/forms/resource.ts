import type { Resource } from '#data';
import { dateStr, dStore, parseRu } from '#kit';
import { rivalOf } from '#record-types/office/booking.ts';
import { type Row, tmMin } from '#records';
import { formsOf, wordsOf } from '../../wording/words.ts';
import { inFullWords, resourcesIn } from '../office/rooms.ts';
import type { Rule } from './sentence.ts';

/** Whether nobody has it at that time. */
function isFree({ id }: Resource, { date, from, to }: Row): boolean {
  const day = parseRu(String(date ?? ''));
  return !rivalOf({ res: id, date: day ? dStore(day) : dateStr(0) }, tmMin(from) ?? Infinity, tmMin(to) ?? 0);
}

/** What is to be booked: a room by its name, or one of its kind that is free then. */
export const resource: Rule = (sentence, fields, known) => {
  const f = fields.find(({ l }) => l === 'Что бронируем');
  const meant = f ? resourcesIn(sentence.rest) : [];
  if (!meant.length) return {};
  sentence.rest = inFullWords(sentence.rest);
  const { id, n, kind } = meant.find((one) => isFree(one, known)) ?? meant[0];
  for (const word of wordsOf(`${n} ${kind}`)) {
    const said = wordsOf(sentence.rest).find(formsOf(word));
    if (said) sentence.take(said);
  }
  return { [f!.k]: id };
};
