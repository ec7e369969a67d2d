import { REQ_DEPT, rqField } from '#data';
import { deskGuess } from '#modules/desk/guess.ts';
import type { Rule } from './sentence.ts';

/** "в IT:", "юристам": how a request begins that names its department. */
const named = REQ_DEPT.map(([dept]) => {
  const stem = dept.length > 3 ? dept.slice(0, -1) : dept;
  return [
    dept,
    new RegExp(String.raw`^[\s:,]*(?:(?:в|к|для)\s+)?${stem}\p{L}*(?:-служб\p{L}*)?(?!\p{L})`, 'iu'),
  ] as const;
});

/** Who is to do what a request asks for, and which kind of request that is. */
export const department: Rule = (sentence, fields) => {
  if (!fields.some(({ k }) => k === rqField('IT'))) return {};
  const [dept, start] = named.find(([, begins]) => begins.test(sentence.rest)) ?? [];
  if (start) sentence.rest = sentence.rest.replace(start, '');
  const guess = deskGuess(sentence.rest);
  if (!guess || (dept && dept !== guess.dept)) return dept ? { dept } : {};
  return { dept: guess.dept, [rqField(guess.dept)!]: guess.cat };
};
