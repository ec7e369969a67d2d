import { type CashShift, TAX } from '#data';
import { dDiff, eachUser, S, store, sum } from '#kit';
import { isOver, isToday } from '#record-types/today.ts';
import { DB, demoValue, xGet, xShown } from '#records';
import type { Good, Sale } from './sale.ts';

interface Desk {
  /** The id of the shift that it sells in; empty without one. */
  shift: string;
  /** The category of goods that shows, none for all of them, and what is looked for there. */
  cat: string;
  q: string;
}

declare module '#kit/state/state.ts' {
  interface State {
    /** The cash desk. */
    pos: Desk;
  }
}

/** Puts the cash desk to another shift, where it stands when the window opens again, too. */
export function standAt(shift = ''): void {
  S.pos = { shift, cat: '', q: '' };
  store.set('desk', shift);
}

eachUser(() => standAt(store.get('desk', '')));

/** What the buyers want, by the shifts in which they are served. */
const sales = demoValue<Record<string, Sale>>('sales', {});

export const saleAt = (shift = S.pos.shift): Sale => sales.get()[shift] ?? { lines: [] };

export function keepSale({ lines, card, age }: Sale, shift = S.pos.shift): void {
  const { [shift]: before, ...others } = sales.get();
  // Whoever wants nothing any more may make way for somebody younger.
  const sale = lines.length ? { lines, card, age } : { lines, card };
  // A shift with a buyer is there after midnight, too.
  if (lines.length && !before) DB.save('kshift', shift);
  sales.set(lines.length || card ? { ...others, [shift]: sale } : others);
}

/** The shifts that can sell now. One goes on after midnight until its point has a new one and its buyer is served. */
export function openShifts(): CashShift[] {
  const all = xShown('kshift');
  const open = all.filter(({ st, date }) => st === 'open' && (dDiff(date) ?? 0) <= 0);
  const renewed = new Set(all.filter(isToday).map(({ pt }) => pt));
  return open.filter((r) => isToday(r) || !renewed.has(r.pt) || saleAt(r.id).lines.length > 0);
}

/** A shift that people have left open on an earlier day. */
export const leftOpen = (): CashShift | undefined => xShown('kshift').find((r) => r.st === 'open' && isOver(r.date));

/** The shift that the desk sells in: the chosen one, or once that is over, another one of its point, or the first. */
export function deskShift(): CashShift | undefined {
  const open = openShifts();
  const point = xGet('kshift', S.pos.shift)?.pt;
  const shift = open.find(({ id }) => id === S.pos.shift) ?? open.find(({ pt }) => pt === point) ?? open[0];
  if ((shift?.id ?? '') !== S.pos.shift) standAt(shift?.id);
  return shift;
}

/** What a sale comes to, the discount of the club card, and what is left to pay. */
export function totals({ lines, card }: Sale): { all: number; disc: number; due: number } {
  const all = TAX.r2(sum(lines.map(({ good, q }) => q * good.p)));
  const disc = Math.round((all * (card?.disc ?? 0)) / 100);
  return { all, disc, due: TAX.r2(all - disc) };
}

/** The lines with so many more of something. Where none is left of it, its line goes. */
export function withMore(lines: Sale['lines'], good: Good, more: number): Sale['lines'] {
  const isIt = (line: Sale['lines'][number]) => line.good.id === good.id;
  const next = lines.some(isIt)
    ? lines.map((line) => (isIt(line) ? { ...line, q: line.q + more } : line))
    : [...lines, { good, q: more }];
  return next.filter(({ q }) => q > 0);
}
