import {
  A,
  delta,
  facts,
  html,
  type KeyFigure,
  type Markup,
  type Piece,
  parseRu,
  spokenDay,
  textLink,
  today0,
} from '#kit';
import { xOpen } from '#records';
import { bizCur } from '#shell';
import { isHeard } from '../context/sources.ts';

/** Whose figures the screens show now, after "сделки" or "выручка". */
export const whose = (): string => bizCur()?.name ?? 'холдинга';

/** Key figures of a screen, below each other. */
export const figures = (all: readonly KeyFigure[]): Markup =>
  facts(
    all.map(({ label, value, d, unit, good, dl }) => [
      label,
      html`<b>${value}</b> ${d != null && delta(d, good, unit)} <span class="muted">${dl}</span>`,
    ]),
  );

/**
 * What there is to tell from several modules, without those that may not be told of. Each says nothing while it
 * has no news. Nothing comes back when all are closed.
 */
export function news(from: Record<string, () => readonly Piece[]>): Piece[] | undefined {
  const open = Object.keys(from).filter(isHeard);
  return open.length ? open.flatMap((module) => from[module]()) : undefined;
}

export const list = (lines: readonly Piece[]): Markup => html`<ul>${lines.map((line) => html`<li>${line}</li>`)}</ul>`;

/** So many things an answer names at most. The screen that it leads to shows the others. */
export const MOST = 6;

/** The first of them, a line each. */
export const listFirst = <T>(all: readonly T[], line: (one: T) => Piece): Markup =>
  list(all.slice(0, MOST).map((one) => line(one)));

/** A record's name, which opens it. */
export const recordLink = (t: string, id: string, name: Piece): Markup => textLink(name, { a: 'lmRec', t, id });

A.lmRec = ({ dataset: { t = '', id } }) => xOpen(t, id);

/** A day that a record keeps as "16 май", as it reads in a sentence: "16 мая", in one line, with the year of a far one. */
export function until(day: string): string {
  const date = /^\d/.test(day) && parseRu(day);
  if (!date) return day;
  const year = date.getFullYear() === today0().getFullYear() ? '' : `\u00a0${date.getFullYear()}`;
  return `${spokenDay(date).replace(' ', '\u00a0')}${year}`;
}
