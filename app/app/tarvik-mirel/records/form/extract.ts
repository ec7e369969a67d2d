/*
 * Picks out of free text the values that a record's form can be filled with. Each expression below
 * knows one kind of value; `find` tries those it is given in order, and `xExtract` gathers the
 * results, checking, cleaning or formatting some on the way. A value that isn't found stays
 * undefined, while `first` is a string even for blank text.
 */
import { CITIES } from '#data';
import { dStore, fmtIban, fmtPhone, MAGNITUDE, NUMBER, parseNum, parseRu } from '#kit';
import type { Extract } from '../descriptor/descriptor.ts';
import { binOk } from '../identifiers/inn.ts';
import { ogrnOk } from '../identifiers/registration.ts';

export const EMAIL = /[\w.+-]+@[\w-]+\.[\w.-]+/;
/**
 * The digit checks at both ends keep a phone from being cut out of a longer number, such as an
 * account.
 */
export const PHONE = /(?<!\d)(?:\+7|8)[\s()-]*\d{3}[\s()-]*\d{3}[\s()-]*\d\d[\s()-]*\d\d(?!\d)/;
const INN = /(?:ИНН|INN)\D{0,4}(\d{12}|\d{10})(?!\d)/i;
/**
 * With `g`, `match` returns all such numbers. `find` must not get this one: its `exec` would go on
 * from where the last call stopped.
 */
const ANY_INN = /(?<!\d)(?:\d{12}|\d{10})(?!\d)/g;
// Letters often give both numbers as "ИНН/КПП 7707083893/773601001".
const KPP = /КПП\D{0,4}(?:\d{10}\s?\/\s?)?(\d{4}[\dA-Z]{2}\d{3})(?![\p{L}\d])/iu;
const OGRN = /ОГРН(?:ИП)?\D{0,4}(\d{15}|\d{13})(?!\d)/i;
const BIK = /БИК\D{0,4}(0[14]\d{7})(?!\d)/i;
const CORRESPONDENT = /(?<!\d)301\d\d\s?\d{3}\s?\d\s?\d{4}\s?\d{7}(?!\d)/;
/**
 * Twenty digits, unbroken or spaced as 5-3-1-4-7, like the expression above; the first digits, 40
 * or 301, tell the two apart.
 */
const ACCOUNT = /(?<!\d)40\d{3}\s?\d{3}\s?\d\s?\d{4}\s?\d{7}(?!\d)/;

/**
 * Needs the currency behind the number, whereas `SUM` needs a word before it; `PRICE` is asked
 * first.
 */
const PRICE = new RegExp(String.raw`(?<![\d.,])(${NUMBER}\s*(?:${MAGNITUDE}|k)?)\s*(?:₽|руб|rub)`, 'i');
const SUM = new RegExp(
  String.raw`(?<!\p{L})(?:бюджет|сумм[аеуы]|стоимост[ьи])[^\d]{0,12}(${NUMBER}(?!\d|[.,]\d)(?:\s*${MAGNITUDE}(?!\p{L}))?)`,
  'iu',
);

const FORM_AND_NAME = /(?<!\p{L})(?:ООО|П?АО|ЗАО|ИП|LLC|LLP)\s*(?:«([^»]+)»|"([^"]+)"|'([^']+)')/iu;
const QUOTED = /«([^»]{2,40})»|"([^"]{2,40})"/;
const BARE_NAME = /(?<!\p{L})[Кк]омпани[июя]\s+([A-ZА-ЯЁ][\wа-яё-]+(?:\s[A-ZА-ЯЁ][\wа-яё-]+)?)/u;
// A Russian word behind "из" is mostly a city.
const LATIN_NAME = /(?<!\p{L})из\s+([A-Z][\w-]+(?:\s[A-Z][\w-]+)?)/u;

/**
 * Ignores case, since the words before it already mark a name; `FULL_NAME` has only capitals and
 * surname endings to go by.
 */
const INTRODUCED = /(?:меня зовут|с уважением,?|контакт:?)\s+([а-яё]+\s+[а-яё]+)/i;
const FULL_NAME = /(?<!\p{L})([А-ЯЁ][а-яё]{2,}\s[А-ЯЁ][а-яё]+(?:[оеё]ва?|ина?|ко|ук|ий|ая|ен|ан))(?!\p{L})/u;

const DATE =
  /(?<![\d.])\d\d?\.\d\d?\.\d{2,4}(?![\d])|(?<!\d)\d\d?\s+(?:янв|фев|мар|апр|ма[йя]|июн|июл|авг|сен|окт|ноя|дек)[а-яё]*(?:\s+\d{4})?/i;

/** What the first of the expressions that fits has found: its group, or all of it. */
function find(text: string, ...expressions: RegExp[]): string | undefined {
  // The order of the expressions decides, not their place in the text.
  for (const expression of expressions) {
    const [all, ...groups] = expression.exec(text) ?? [];
    // Alternatives leave unused groups undefined: ООО "Ромашка" gives [undefined, 'Ромашка',
    // undefined], so the name comes without its quotes.
    if (all) return (groups.find(Boolean) ?? all).trim();
  }
}

/**
 * The labelled number goes first, but one that `binOk` turns down gives way to the next run of 10
 * or 12 digits.
 */
const inn = (text: string): string | undefined => [find(text, INN) ?? '', ...(text.match(ANY_INN) ?? [])].find(binOk);

const maybe = <T, R>(value: T | undefined, make: (value: T) => R): R | undefined =>
  value === undefined ? undefined : make(value);

/** Finds in a letter, a message or requisites what records keep. */
export function xExtract(text: string): Extract {
  const ogrn = find(text, OGRN);
  return {
    first: text.trim().split('\n', 1)[0].trim(),
    email: find(text, EMAIL)?.replace(/\.+$/, ''),
    phone: maybe(find(text, PHONE), fmtPhone),
    bin: inn(text),
    kpp: find(text, KPP)?.toUpperCase(),
    ogrn: ogrn && ogrnOk(ogrn) ? ogrn : undefined,
    bik: find(text, BIK),
    ks: find(text, CORRESPONDENT)?.replace(/\s/g, ''),
    iban: maybe(find(text, ACCOUNT), fmtIban),
    amount: maybe(find(text, PRICE, SUM), parseNum),
    company: find(text, FORM_AND_NAME, QUOTED, BARE_NAME, LATIN_NAME),
    person: find(text, INTRODUCED, FULL_NAME),
    date: maybe(find(text, DATE), (found) => dStore(parseRu(found))) || undefined,
    city: CITIES.find((city) => text.includes(city)),
  };
}
