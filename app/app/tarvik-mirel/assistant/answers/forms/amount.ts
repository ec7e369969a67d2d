import { COUNTED, MAGNITUDE, NUMBER, parseMoney } from '#kit';
import { ALONE, type Rule, Sentence } from './sentence.ts';

/** What follows an amount: "300 тыс", "300к", "300 т. р.", "300 руб." */
export const SIZE = String.raw`(?:${MAGNITUDE}|[кk]|т\.?(?=\s?р))`;
export const ROUBLES = String.raw`(?:₽|р(?:уб\p{L}*)?(?!\p{L})\.?)`;

const SUM = 'сумм|бюджет|цен|стоимост|зарплат';

/** An amount, but not the price of a piece: "по 5000 ₽". A number alone may be a year. */
const AMOUNT = String.raw`(?<!(?:по|минус)\s+|\d\s|[$€]\s?)(?:${[
  String.raw`(?:${NUMBER}\s*${SIZE}|(?:${COUNTED})${MAGNITUDE})(?:\s*${ROUBLES})?(?!\s*(?:[$€]|долл|евро|юан))`,
  String.raw`${NUMBER}\s*${ROUBLES}`,
  String.raw`(?:(?<=(?:^|на|за|(?:${SUM})\p{L}*)\s+)|(?=\d+[\s.]?\d{3}))(?!20[23]\d(?!\d))${NUMBER}${ALONE}`,
].join('|')})`;

const VAT = String.raw`(?:(без|плюс|\+|включая|в том числе|в т\. ?ч\.)\s*)?НДС(?:\s+(\d+)\s*%?)?(?:\s+(сверху))?`;

/** What is asked for is the total, which has VAT in it (`incl`) unless the sentence says otherwise. */
export const amount: Rule = (sentence, fields) => {
  const f = fields.find(({ t }) => t === 'money' || t === 'lines');
  if (!f) return {};
  const [, how = '', percent, onTop = how] = (f.t === 'lines' && sentence.take(VAT)) || [];
  const hasVat = fields.some(({ k }) => k === 'vat');
  const isWithout = /без/i.test(how);
  const rate = isWithout ? '0' : percent;
  const vat = rate && hasVat ? { vat: rate } : {};

  const { rest } = sentence;
  const [, text, more] = sentence.take(String.raw`(${AMOUNT})(?:\s+(\d{1,3}\s*тыс\p{L}*))?`, SUM) ?? [];
  if (!text) return vat;
  // Which of several is the total, the person knows.
  if (new Sentence(sentence.rest).take(AMOUNT)) {
    sentence.rest = rest;
    return vat;
  }
  const total = more ? parseMoney(text) + parseMoney(more) : text;
  return { ...vat, [f.k]: total, incl: !/плюс|\+|сверху/i.test(onTop) && (hasVat || !isWithout) };
};
