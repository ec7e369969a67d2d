import { MAGNITUDE, NUMBER, parseMoney } from '#kit';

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
