import { type AnyField, EMAIL, PHONE, type Row, xOpts } from '#records';
import { formsOf, wordsOf } from '../../wording/words.ts';
import { amount } from './amount.ts';
import { due, span, time } from './days.ts';
import { department } from './department.ts';
import { guest } from './guest.ts';
import { colleague } from './names.ts';
import { resource } from './resource.ts';
import type { Rule, Sentence } from './sentence.ts';
import { visit } from './visit.ts';

/** Takes out what looks as the fields want it. */
function found(sentence: Sentence, fields: readonly AnyField[], looks: (f: AnyField) => string | false): Row {
  const values = fields.map((f) => [f.k, sentence.take(looks(f) || '(?!)', 'тел|почт')?.at(-1)]);
  return Object.fromEntries(values.filter(([, text]) => text));
}

const STREET = String.raw`(?:ул\.|улиц\p{L}*|просп\p{L}*|наб\.|набережн\p{L}*|пер\.|переул\p{L}*|шоссе|бульвар)\s.*[\p{L}\d]`;

const reach: Rule = (sentence, fields) =>
  found(
    sentence,
    fields,
    ({ k, t }) => (t === 'phone' && PHONE.source) || (t === 'email' && EMAIL.source) || (k === 'addr' && STREET),
  );

/** "Договор аренды": the kind that the title names. */
const kind: Rule = (sentence, fields) => {
  const f = fields.find(({ l, t }) => l === 'Вид' && t === 'select');
  const named = f && xOpts(f).find(([, label]) => wordsOf(label).every((word) => formsOf(word)(sentence.rest)));
  return named ? { [f.k]: named[0] } : {};
};

/** "Срочную задачу" */
const priority: Rule = (sentence, fields) => {
  const f = fields.find(({ l }) => l === 'Приоритет');
  return f && sentence.take(String.raw`срочн\p{L}+`) ? { [f.k]: xOpts(f)[0][0] } : {};
};

/** What people add by the name of its field: "…, вероятность 70%", "… ответственный Кравцевич". */
const named: Rule = (sentence, fields) =>
  found(sentence, fields, ({ l, t }) => {
    const before = t === 'user' ? '' : String.raw`(?<=,\s*)`;
    return /^\p{L}{4,}$/u.test(l) && String.raw`${before}${l.slice(0, -2)}\p{L}{0,3}[\s:–—-]+([^,]+)`;
  });

/** In turn: what is certain is taken out before the rest is looked at. */
export const RULES: readonly Rule[] = [
  span,
  visit,
  time,
  due,
  reach,
  amount,
  priority,
  kind,
  guest,
  resource,
  department,
  colleague,
  named,
];
