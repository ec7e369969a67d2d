import { $$, digits, element, html, type Markup, type Piece, raw } from '#kit';
import { type AnyField, can, ENT, type Row, xRows } from '#records';
import { isSensitive } from '#records/fields/sensitive.ts';
import { holds } from '../agents/rules.ts';

// What a language model may see: as much as the user, but for what isn't meant for anybody outside.

/** What stands in place of a value that the model doesn't see. */
export const HIDDEN = '[скрыто]';

/** Marks what in an answer is only for people. */
export const forPeople = (text: Piece): Markup => html`<data>${text}</data>`;

/** An answer as a language model reads it: without that. */
export function forModel(answer: Piece): Markup {
  const said = element(html`<div>${answer}</div>`);
  for (const part of $$('data', said)) part.replaceWith(HIDDEN);
  return raw(said.innerHTML);
}

const isPersonal = (type = ''): boolean => !!ENT[type]?.personal;

/** Whether such records may not leave the holding's own servers. */
export const isPrivate = (type?: string): boolean => isPersonal(type) && holds('local');

/** Where people live, the codes and documents that let them in, and what they have earned. */
const UNSEEN = ['addr', 'code', 'doc', 'accrued', 'earn'];

/** Secrets and keys, pay, addresses, phones, mail, private people, and the taxpayer numbers of people, which have twelve digits. */
export const isHidden = (f: AnyField, value: unknown, r: Row): boolean =>
  ['secret', 'phone', 'email'].includes(f.t) ||
  isPrivate(f.ref) ||
  UNSEEN.includes(f.k) ||
  f.csv === false ||
  isSensitive(f, r) ||
  (f.t === 'bin' && digits(value).length === 12);

/** The records of a type that the model doesn't hear of at all. */
const UNTOLD: Record<string, ((r: Row) => boolean) | undefined> = {
  // Who is ill is told to nobody.
  leave: ({ type }) => type === 'sick',
};

export const isTold = (type: string, r: Row): boolean => can(type, 'view', r) && !UNTOLD[type]?.(r);

/** Whether an answer may name a record to a language model, too. */
export const mayName = (type: string, r: Row): boolean => !isPersonal(type) && isTold(type, r);

export function lmRows(type: string, rows: readonly Row[] = xRows(type)): readonly Row[] {
  const untold = UNTOLD[type];
  return untold ? rows.filter((r) => !untold(r)) : rows;
}
