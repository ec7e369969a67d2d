import { ME } from '#data';
import { xPickItems, xTargets, xTitle } from '#records';
import { inLatin } from '../../tools/new-name.ts';
import { isMe } from '../../tools/typed.ts';
import { formsOf, nameIn, wordsOf } from '../../wording/words.ts';
import type { Rule } from './sentence.ts';

/** Surnames of whom nobody knows, to whom something is given or on whom it is put: "Петрову", "на Петрова". */
const GIVEN = /^[А-ЯЁ][а-яё]+(?:(?:[оеё]в|[иы]н)(?:у|ой)|скому)$/;
const PUT = /^[А-ЯЁ][а-яё]+(?:[оеё]в|[иы]н|ск)[а-яё]{1,3}$/;

/** Whom the sentence begins with. Others it may only speak of: "позвонить Тамаре". */
export const colleague: Rule = (sentence, fields) => {
  const f = fields.find(({ t, req, own }) => t === 'user' && (req || own));
  // A call or a meeting is with whom it begins.
  if (!f || fields.some(({ ref }) => ref === 'contact')) return {};
  const [, on, one, other] = /^[\s:,]*(?:(для|на)\s+)?([\p{L}-]+)(?:\s+([\p{L}-]+))?/iu.exec(sentence.rest) ?? [];
  if (!one) return {};
  const names = xPickItems(f).map(({ l }) => l);
  const isName = (word = '') => (word.length > 2 && names.some(formsOf(word))) || (on ? PUT : GIVEN).test(word);
  if (!isMe(one) && !isName(one)) return {};
  const who = !isMe(one) && isName(other) ? `${one} ${other}` : one;
  // "Кравцевичу и Горлицкой" stays as it is.
  sentence.take(String.raw`${who}(?!\s+и\s)`);
  return { [f.k]: isMe(one) ? ME.name : who };
};

const CALLED = 'клиент|компани|поставщик';
const LEGAL = String.raw`(?:ООО|ПАО|НАО|ЗАО|АО|ИП)\s+`;
const FIRM = String.raw`${LEGAL}(?:«[^»]+»|"[^"]+"|\p{Lu}[\p{L}.-]+(?:\s\p{Lu}[\p{L}.]*)*)`;
const WITH = String.raw`(?<=(?:^|\s)(?:со?|ко?|для|от|из)\s+)`;
const LATIN = `${WITH}[A-Z][A-Za-z-]+(?: [A-Z][A-Za-z-]+)*`;
const PERSON = String.raw`${WITH}\p{Lu}[\p{L}-]+(?: \p{Lu}[\p{L}-]*\.?)*|(?<=^[\s:,]*)\p{Lu}\p{Ll}+ \p{Lu}\p{Ll}+`;

/** A company's name without its legal form, which our own lists mostly leave out. */
const bare = (name: string): string => wordsOf(name.replace(new RegExp(`^${LEGAL}`), '')).join(' ');

/** The other side of the business: a company that is known, or a name that can be nothing else. */
export const party: Rule = (sentence, fields) => {
  const f = fields.find(
    ({ l, ref }) =>
      /^(?:company|supplier)$/.test(ref ?? '') || /^(?:Клиент|Контрагент|Покупатель|Получатель|Сторона)$/.test(l),
  );
  if (!f) return {};
  const names = (f.ref ? [f] : [{ ref: 'company' }, { ref: 'supplier' }]).flatMap((one) =>
    xTargets(one).map((r) => xTitle(one.ref!, r)),
  );
  const [firm] = sentence.take(FIRM, CALLED, 'u') ?? [];
  // A payment needs the form.
  if (firm) return { [f.k]: (f.ref && names.find((name) => bare(name) === bare(firm))) ?? firm };
  // By "Ромашка", "ООО «Ромашка»" is meant.
  const first = (name: string) => wordsOf(name).find((word) => word.length > 3) ?? '-';
  const text = inLatin(sentence.rest, names.map(first));
  const known = nameIn(
    text,
    names.filter((name) => formsOf(first(name))(text)),
  );
  if (known) {
    sentence.rest = inLatin(text, wordsOf(known));
    for (const word of wordsOf(sentence.rest)) if (word.length > 2 && formsOf(word)(known)) sentence.take(word, CALLED);
    return { [f.k]: known };
  }
  // A customer whose name is typed may be a person.
  const isFirm = f.t === 'ref' || f.t === 'select' || /^(?:Компания|Контрагент|Поставщик|Сторона)$/.test(f.l);
  const [name] = sentence.take(isFirm ? LATIN : `${LATIN}|${PERSON}`, CALLED, 'u') ?? [];
  return name ? { [f.k]: name } : {};
};
