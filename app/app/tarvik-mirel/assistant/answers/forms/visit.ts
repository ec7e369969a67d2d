import { today0 } from '#kit';
import { tmMin, tmStr } from '#records';
import { isClock } from '../../tools/typed.ts';
import { DAY_PATTERN, since } from './days.ts';
import { ALONE, type Rule } from './sentence.ts';

const TIME = String.raw`\d?\d(?::[0-5]\d)?`;
const HOUR = String.raw`(?<=(?<!\p{L})(?:в|с)\s)(?:[89]|1\d|2[0-3])${ALONE}`;

/** "9" or "9:30" as a time of day. */
const clock = (text: string): string => tmStr(tmMin(text.includes(':') ? text : `${text}:00`) ?? 0);

/** "завтра с 15 до 17", for what has its time on one day. Without an end, it takes as long as such things do. */
export const visit: Rule = (sentence, fields) => {
  const date = fields.find(({ t, req, due }) => t === 'date' && req && !due);
  const [from, to] = [fields.find(isClock), fields.find(({ k, t }) => k === 'to' && t !== 'date')];
  if (!date || !from) return {};
  const [day] = sentence.take(DAY_PATTERN) ?? [];
  const on = day ? { [date.k]: since(today0(), day) } : {};
  const [, start, end] = (to && sentence.take(String.raw`(${TIME})\s*(?:до|[-–—])\s*(${TIME})${ALONE}`)) ?? [];
  if (to && start) return { ...on, [from.k]: clock(start), [to.k]: clock(end) };
  const [only] = sentence.take(String.raw`\d?\d:[0-5]\d|${HOUR}`) ?? [];
  if (!only) return on;
  if (!to) return { ...on, [from.k]: clock(only) };
  const long = (tmMin(to.def) ?? 0) - (tmMin(from.def) ?? 0);
  const last = Math.min(tmMin(clock(only))! + long, 24 * 60 - 1);
  return { ...on, [from.k]: clock(only), [to.k]: tmStr(last) };
};
