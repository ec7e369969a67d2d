import { MAGNITUDE, parseNum } from '#kit';
import { typedNum } from '../fields/kinds/numbers.ts';

/** What stands in front of three digits and another such sign separates thousands: "1.250.000", "1.250,00". */
const GROUPED = /([.,])\d{3}[.,]/;

/** One separator before three digits, which no magnitude follows: "1.250". */
const SINGLE = new RegExp(String.raw`^(\D*[1-9]\d{0,2})([.,])(?=\d{3}(?![\d.,]|\s*(?:${MAGNITUDE}|[кk])))`, 'i');

const IN_HEADING = new RegExp(String.raw`(?<!\p{L})(?:${MAGNITUDE}|т(?=\.?\s*р(?:\.|уб|$)))`, 'iu');

/**
 * Reads the numbers of a column as all of it tells: "850.000" below "1.250.000" is no 850, and "124" below "Сумма, тыс.
 * руб." is 124 000.
 */
export function numberReader(heading: string, cells: readonly string[], parse = parseNum): (text: string) => unknown {
  const grouped = cells.filter((cell) => GROUPED.test(cell) && !Number.isNaN(parseNum(cell)));
  const thousands = new Set(grouped.map((cell) => GROUPED.exec(cell)![1]));
  const [word = ''] = IN_HEADING.exec(heading) ?? [];
  const magnitude = /^т$/i.test(word) ? 'тыс' : word;
  return (text) => {
    const whole = text.replace(SINGLE, (all, start, sign) => (thousands.has(sign) ? start : all));
    // With a magnitude of its own, it would have two.
    const number = parse(whole.replace(/\d[.,]?(?=\D*$)/, `$& ${magnitude}`));
    return Number.isNaN(number) ? typedNum(whole, parse) : number;
  };
}
