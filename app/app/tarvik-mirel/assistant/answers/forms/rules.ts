import { ME, TAX } from '#data';
import {
  addDays,
  COUNTED,
  DAY_WORDS,
  daysFromToday,
  isoDay,
  MAGNITUDE,
  MONTHS_G,
  NUMBER,
  parseMoney,
  parseRu,
  typedDay,
} from '#kit';
import { type AnyField, type Row, xOpts, xPickItems, xRows, xTitle } from '#records';
import { isClock, isMe } from '../../tools/typed.ts';
import { formsOf, nameIn, wordsOf } from '../words.ts';
import { BEFORE, type Sentence, SUM } from './sentence.ts';

/** Takes what it understands out of the sentence, and returns the values of the fields that this is for. */
type Rule = (sentence: Sentence, fields: readonly AnyField[], first: Row) => Row;

const MONEY = `(?:${MAGNITUDE}|₽|руб)`;
const DATE = String.raw`\d\d?\.\d\d?(?:\.\d{2,4})?(?!\s*${MONEY})|\d\d?\s(?:${MONTHS_G.join('|')})(?:\s\d{4})?`;
const DAY = String.raw`(?<!ч[её]рн\p{L}+\s)(?:${DAY_WORDS}|${DATE})`;

/** "с 10 по 20 января", "на неделю с понедельника". */
const span: Rule = (sentence, fields, first) => {
  const [from, to] = fields.filter(({ t, req }) => t === 'date' && req);
  if (!to || fields.some(({ due }) => due)) return {};
  const [, start, end] = sentence.take(String.raw`(${DAY}|\d\d?)\s*(?:по|до|[-–—])\s*(${DAY}|\d\d?)`) ?? [];
  // The month of both may stand behind the second: "с 10 по 20 января".
  if (/^\d+$/.test(end)) return { [from.k]: undefined, [to.k]: undefined };
  if (start) return { [from.k]: /^\d+$/.test(start) ? end.replace(/^\d+/, start) : start, [to.k]: end };
  const [, long] = sentence.take(String.raw`((?:\S+\s)?(?:день|дня|дней|недел[юиь]|месяц(?:а|ев)?))`) ?? [];
  const isOpen = new RegExp(String.raw`(?<!\p{L})со?\s+${DAY}`, 'iu').test(sentence.rest);
  const [day] = sentence.take(DAY) ?? [];
  const days = long && parseRu(`через ${long}`);
  const begin = parseRu(day ?? first[from.k]);
  if (days && begin) return { [from.k]: isoDay(begin), [to.k]: isoDay(addDays(begin, daysFromToday(days) - 1)) };
  return day ? { [from.k]: day, [to.k]: isOpen ? undefined : day } : {};
};

const due: Rule = (sentence, fields) => {
  const f = fields.find((field) => field.due);
  const day =
    f && sentence.rest.match(new RegExp(String.raw`(?<![\p{L}\d])${DAY}(?![\p{L}\d])`, 'giu'))?.find(typedDay);
  return day ? { [f.k]: sentence.take(day)?.[0] } : {};
};

const time: Rule = (sentence, fields) => {
  const f = fields.find(isClock);
  const [text] = (f && sentence.take(String.raw`\d?\d:\d\d`)) ?? [];
  return text ? { [f!.k]: text } : {};
};

/** An amount, but not the price of a piece: "по 5000 ₽". */
const AMOUNT = String.raw`(?<!по\s+|\d\s)(?:минус\s+|[-−]\s?)?(?:${[
  String.raw`(?:${NUMBER}\s*|${COUNTED})${MAGNITUDE}(?:\s*(?:₽|руб\p{L}*))?(?!\s*(?:[$€]|долл|евро|юан))`,
  String.raw`${NUMBER}\s*(?:₽|руб\p{L}*)`,
  // A number alone, unless it counts something: "на 300 000", but not "на 3 дня".
  String.raw`(?<=(?:^|на|за|${SUM})\s+(?:минус\s+|[-−]\s?)?)${NUMBER}(?!\s*[\d$€%–—-]|\s+(?!(?:${BEFORE}|без|плюс|и)\s)[а-яё])`,
].join('|')})`;

/** What is asked for is the total, to which VAT comes only where the sentence says so. */
const amount: Rule = (sentence, fields, first) => {
  const f = fields.find(({ t }) => t === 'money' || t === 'lines');
  if (!f) return {};
  const [, how = '', percent, onTop = how] =
    sentence.take(
      String.raw`(?:(без|плюс|\+|включая|в том числе|в т\. ?ч\.)\s*)?НДС(?:\s+(\d+)\s*%?)?(?:\s+(сверху))?`,
    ) ?? [];
  const isOnTop = /плюс|\+|сверху/i.test(onTop);
  const rate = /без/i.test(how) ? '0' : percent;
  const vat = rate && fields.some(({ k }) => k === 'vat') ? { vat: rate } : {};
  const [text] = sentence.take(AMOUNT) ?? [];
  if (!text) return vat;
  return { ...vat, [f.k]: isOnTop && f.t === 'lines' ? TAX.gross(parseMoney(text), rate ?? String(first.vat)) : text };
};

/** "Срочную задачу" */
const priority: Rule = (sentence, fields, first) => {
  const f = fields.find(({ l }) => l === 'Приоритет');
  return f && sentence.take(String.raw`срочн\p{L}+`) ? { [f.k]: xOpts(f, first)[0][0] } : {};
};

const SURNAME = /^[А-ЯЁ][а-яё]+(?:[оеё]в|[иы]н|ск)(?:а|у|ой|ому|ого)?$/;

/** Whom the sentence begins with, or names as responsible. Others it may only speak of: "позвонить Тамаре". */
const colleague: Rule = (sentence, fields) => {
  const f = fields.find(({ t, req, own }) => t === 'user' && (req || own));
  if (!f) return {};
  const [, one, other] =
    [String.raw`(?:исполнител|ответственн)\p{L}*[\s:–—-]+`, String.raw`^[\s:,]*(?:(?:для|на)\s+)?`]
      .map((lead) => new RegExp(String.raw`${lead}([\p{L}-]+)(?:\s+([\p{L}-]+))?`, 'iu').exec(sentence.rest))
      .find((found) => found) ?? [];
  const names = xPickItems(f).map(({ l }) => l);
  const isName = (word = '') => (word.length > 2 && names.some(formsOf(word))) || SURNAME.test(word);
  if (!one || !(isMe(one) || isName(one))) return {};
  const who = !isMe(one) && isName(other) ? `${one} ${other}` : one;
  sentence.take(who);
  return { [f.k]: isMe(one) ? ME.name : who };
};

const FIRM = String.raw`(?:ООО|ПАО|НАО|ЗАО|АО|ИП)\s+(?:«[^»]+»|"[^"]+"|\p{Lu}[\p{L}.-]+(?:\s\p{Lu}[\p{L}.]*)*)`;
const QUOTED = '«[^»]+»|[A-Z][A-Za-z-]+(?: [A-Z][A-Za-z-]+)*';
const PERSON = String.raw`\p{Lu}[\p{L}-]+(?: \p{Lu}[\p{L}-]*\.?)*`;

/** The other side of the business: a company that is known, or a name that can be nothing else. */
const party: Rule = (sentence, fields) => {
  const f = fields.find(
    ({ l, ref }) => /^(?:company|supplier)$/.test(ref ?? '') || /^(?:Клиент|Покупатель|Получатель)$/.test(l),
  );
  if (!f) return {};
  const names = [f.ref ?? ['company', 'supplier']].flat().flatMap((type) => xRows(type).map((r) => xTitle(type, r)));
  const known = nameIn(
    sentence.rest,
    names.filter((name) => formsOf(wordsOf(name)[0])(sentence.rest)),
  );
  if (known) {
    for (const word of wordsOf(sentence.rest)) if (word.length > 2 && formsOf(word)(known)) sentence.take(word);
    return { [f.k]: known };
  }
  const [name] =
    sentence.take(FIRM, 'u') ??
    sentence.take(String.raw`(?<=(?:^|\s)(?:со?|для|от|из)\s+)(?:${f.ref ? QUOTED : `${QUOTED}|${PERSON}`})`, 'u') ??
    [];
  return name ? { [f.k]: name } : {};
};

/** In turn: what is certain is taken out before the rest is looked at. */
export const RULES: readonly Rule[] = [span, due, time, amount, priority, colleague, party];
