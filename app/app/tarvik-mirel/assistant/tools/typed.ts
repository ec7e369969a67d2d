import { type CheckItem, type LineItem, ME } from '#data';
import { parseMoney, parseNum } from '#kit';
import {
  type AnyField,
  can,
  cellReader,
  ENT,
  type Ent,
  idOf,
  isEmpty,
  type Row,
  shownFields,
  xOpts,
  xPickItems,
  xRefGet,
  xTargets,
  xTitle,
} from '#records';
import { low, spaced } from '#records/exchange/names.ts';
import { NO_DATE } from '#records/fields/kinds/date.ts';
import { NO_NUMBER } from '#records/fields/kinds/numbers.ts';
import { KIND } from '#records/fields/kinds.ts';
import { formsOf, wordsOf } from '../wording/words.ts';
import { having } from './find.ts';
import { textOf } from './registry.ts';

// A new record as the model writes it: as people would type it.

/** The type whose form makes such records: a new user is a new employee. */
export const madeAs = (d: Ent): Ent => (typeof d.persist === 'string' ? ENT[d.persist]! : d);

/** What the model may fill in of a new record that holds so much: all of its form but passwords. */
export const draftFields = (d: Ent, r: Row): AnyField[] =>
  shownFields(d, 'create', r).filter(({ t }) => t !== 'secret');

type Choice = readonly [value: unknown, label: string, ...unknown[]];

/** The records that a reference may point to and that the text can mean: the one known so, or those that have the words. */
async function targets(f: AnyField, text: string, r: Row): Promise<Choice[]> {
  const type = f.ref!;
  const known = xRefGet(f, text);
  const rows = known && xTargets(f).includes(known) ? [known] : await having(type, wordsOf(low(text)));
  return rows
    .filter((target) => f.filter?.(target as never, r) ?? true)
    .slice(0, 50)
    .map((target) => [f.vkey ? target[f.vkey] : idOf(type, target), xTitle(type, target)]);
}

async function choicesOf(f: AnyField, text: string, r: Row): Promise<readonly Choice[]> {
  if (f.t === 'select') return xOpts(f, r);
  return f.t === 'ref' ? targets(f, text, r) : xPickItems(f, r).map(({ v, l }) => [v, l]);
}

/** Whoever writes or asks, by how they call themselves. */
export const isMe = (word: string): boolean => ['я', 'мне', 'меня', 'мной'].includes(word);

/** What a text names: by its id or whole name, or as the only one that has all the words. */
async function choice(f: AnyField, text: string, r: Row): Promise<unknown> {
  const name = low(text);
  if (['user', 'users'].includes(f.t) && isMe(name)) return ME.name;
  const words = wordsOf(name);
  const choices = await choicesOf(f, text, r);
  const exact = choices.find(([value, label]) => String(value) === text || low(label) === name);
  if (exact) return exact[0];
  // Only names of people are bent: "Марине Горлицкой".
  const isIn = (word: string, label: string) =>
    f.t === 'user' || f.t === 'users' ? formsOf(word)(label) : wordsOf(low(label)).includes(word);
  const near = choices.filter(([, label]) => words.every((word) => isIn(word, label)));
  if (near.length === 1) return near[0][0];
  // Records that are known by their names may be new.
  if (!near.length && f.create && f.vkey && can(f.ref!, 'create')) return spaced(text);
}

const numberOf = (written: unknown, parse = parseNum): number =>
  typeof written === 'number' ? written : parse(textOf(written));

/** A line of an order. What can't be read of it stays open, for the person to fill in: "5 уп." is 5. */
function lineOf({ n, q = 1, p }: Row): LineItem {
  const number = [q, textOf(q).replace(/\s*\p{L}+\.?$/u, '')].map((one) => numberOf(one)).find((one) => one > 0);
  const price = numberOf(p, parseMoney);
  return { n: textOf(n), q: number, p: price >= 0 ? price : undefined } as LineItem;
}

/** A step of a checklist. */
const stepOf = (one: unknown): CheckItem =>
  typeof one === 'object' ? { t: textOf((one as Row).t), d: !!(one as Row).d } : { t: textOf(one), d: false };

async function read(f: AnyField, written: unknown, r: Row): Promise<unknown> {
  const all = (Array.isArray(written) ? written : [written]).filter((one) => !isEmpty(one));
  if (f.t === 'check') return all.flatMap((one) => (typeof one === 'string' ? one.split('\n') : [one])).map(stepOf);
  if (all.some((one) => typeof one === 'object')) {
    const items = f.t === 'lines' ? all.map(Object).map(lineOf) : [];
    return items.filter(({ n, p }) => n || p !== undefined);
  }
  if (typeof written === 'number' && ['money', 'number', 'pct', 'range'].includes(f.t)) return written;
  const text = textOf(all.join(', '));
  if (f.t === 'users') return Promise.all(text.split(/[,;]\s*/).map((name) => choice(f, name, r)));
  if (['select', 'user', 'biz', 'ref'].includes(f.t)) return choice(f, text, r);
  return cellReader(f, '', [])(text, r);
}

/** Whether a field holds a time of day. */
export const isClock = ({ t }: AnyField): boolean => t === 'time';

/** Reads "завтра в 15:00" as a day and a time, which a record keeps in a field of its own. */
export function splitTime(written: unknown): [day: string, time: string] | undefined {
  const [, day, time] = /^(\S.*?)(?:,? в |, | |T)(\d?\d:\d\d)(?::[\d.:]+Z?)?$/.exec(textOf(written)) ?? [];
  return time && !/^0?0:00$/.test(time) ? [day, time] : undefined;
}

/** The value that a new record gets for what the model has written, and what is wrong with it; nothing when it can't be read. */
export async function typedValue(
  type: string,
  f: AnyField,
  written: unknown,
  r: Row,
): Promise<{ value?: unknown; wrong?: string }> {
  if (f.t === 'date' && splitTime(written)) return {};
  const value = await read(f, written, r);
  const isWhole = !Array.isArray(value) || value.every((one) => one !== undefined);
  if (isEmpty(value) || !isWhole) return {};
  const fault = (one: unknown) => KIND[f.t].check?.(one, f) || f.check?.(one, r, { t: type, mode: 'create' });
  const wrong = fault(value);
  if (f.t === 'lines' || !wrong) return { value };
  // A time of day may stand in a phrase: "в 15:00".
  const [time] = /\d?\d:\d\d/.exec(String(value)) ?? [];
  if (time && !fault(time)) return { value: time };
  // Of what is no date or number at all, nothing can be kept.
  return [NO_DATE, NO_NUMBER].includes(wrong) ? {} : { value, wrong };
}
