import type { Norms } from '#assistant/context/taxes.ts';
import { TAX } from '#data';
import { MAGNITUDE, type Markup, NUMBER, parseMoney } from '#kit';
import { muted } from './salary.ts';

const FIGURE = new RegExp(String.raw`(?<![\d.,])${NUMBER}(?:\s*${MAGNITUDE}|[кk](?!\p{L}))?`, 'giu');

const YEAR = /^20\d\d[.,]?$/;

/** The year that a question is about, if it names one. */
export const txYearOf = (question: string): number =>
  Number.parseInt(question.match(FIGURE)?.find((figure) => YEAR.test(figure)) ?? '0', 10);

/** The pay that a question names: of several sums, the one nearest to the word for it; 0 without any. */
export function txSalOf(question: string): number {
  const sums = [...question.matchAll(FIGURE)]
    .filter(([figure]) => !YEAR.test(figure))
    // "150,000" can't be kopecks.
    .map(({ 0: figure, index }) => ({ sum: parseMoney(figure.replace(/^(\d+),(?=\d{3}$)/, '$1.')), index }))
    .filter(({ sum }) => sum >= 1000);
  const word = Math.max(0, question.search(/зарплат|оклад|доход|получа|при\s/i));
  const [nearest] = sums.toSorted((a, b) => Math.abs(a.index - word) - Math.abs(b.index - word));
  return nearest?.sum ?? 0;
}

/** The day whose norms a question is about. */
export function dayOf(question: string): Date {
  const [year, now] = [txYearOf(question), new Date()];
  return year && year !== now.getFullYear() ? new Date(year, 0, 15) : now;
}

/** The Russian norms that a question is about, with their day, and a note where they aren't those of its year. */
export function normsFor(question: string): { date: Date; N: Norms; note?: Markup } {
  const date = dayOf(question);
  const N = TAX.ru(date);
  if (!N.early) return { date, N };
  const now = new Date();
  return {
    date: now,
    N: TAX.ru(now),
    note: muted(`Нормы РФ до 2026 года здесь не ведутся — расчёт по нормам ${now.getFullYear()} года.`),
  };
}
