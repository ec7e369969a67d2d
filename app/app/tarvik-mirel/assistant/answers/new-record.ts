import { TAX } from '#data';
import { html, parseMoney } from '#kit';
import { type AnyField, can, denyMsg, type Ent, PER, type Row, xDefaults, xVatInfo } from '#records';
import { openDraft } from '../tools/draft.ts';
import { draftFields, madeAs } from '../tools/typed.ts';
import { wanted } from './forms/making.ts';
import { party } from './forms/names.ts';
import { RULES } from './forms/rules.ts';
import { Sentence } from './forms/sentence.ts';
import { helpAnswer } from './office/help.ts';
import type { Answer } from './topics.ts';

/** The line of an order or invoice that comes to the total, whether that has VAT in it (`incl`) or not. */
function lineFor(d: Ent, f: AnyField, r: Row, n: string): Row {
  const [vat, isIncluded] = xVatInfo(d.type, r);
  const total = parseMoney(r[f.k]);
  const price = r.incl ? TAX.net(total, vat) : TAX.gross(total, vat);
  return { n: n || (f.cat ? '' : 'Услуги'), p: isIncluded === r.incl || !(total > 0) ? total : price };
}

const PART = /^[\s:,–—-]*(?:со?|на|для|ко?|от|у|во?|за|из|по|про|об?|без)\s/i;

/** The rest as a title: "Сделка на 12 магазинов", "Договор аренды". "Встреча: план продаж" has one of its own. */
function titleOf({ rest, name }: Sentence, made: NonNullable<ReturnType<typeof wanted>>): string {
  const isPart =
    PART.test(rest) || ((made.kind !== undefined || made.d.type === 'contract') && /^\s+\p{L}/u.test(rest));
  return isPart ? new Sentence(`${made.name} ${rest.replace(/^[\s:,–—-]+/, '')}`).name : name;
}

/** "Поставь задачу Невельскому проверить склад" opens that task's form, which the user completes and saves. */
export async function newRecordAnswer(question: string): Promise<Answer | undefined> {
  const made = wanted(question);
  if (!made) return;
  const { kind } = made;
  const d = madeAs(made.d);
  // Whoever may not make it may still ask those who do. Partners have ways of their own, which topics know.
  if (!can(d.type, 'create'))
    return PER()?.ext ? undefined : (helpAnswer(question) ?? { html: html`<p>${denyMsg(d.type, 'create')}.</p>` });

  const sentence = new Sentence(made.rest);
  const first = xDefaults(d);
  const fields = draftFields(d, first);
  const values: Row = kind === undefined ? {} : { type: kind };
  for (const rule of RULES) Object.assign(values, rule(sentence, fields, values));
  // "Встреча с Velmora Home" is a whole title.
  Object.assign(values, party(kind === undefined ? sentence : new Sentence(sentence.rest), fields, values));

  const items = fields.find(({ t }) => t === 'lines');
  // Where a record has no title, the rest says what it is for, or whom: "Приём: Анна Орлова", but not "Запись в салон".
  const title =
    fields.find(({ k, t }) => (d.tk ? k === d.tk : t === 'textarea')) ??
    fields.find(({ t, req }) => req && (!t || t === 'text') && !PART.test(sentence.rest));
  const besides = d.F.vat && items && values[items.k] ? { incl: values.incl } : {};
  const { name } = sentence;
  if (items && (name || values[items.k])) values[items.k] = [lineFor(d, items, { ...first, ...values }, name)];
  else if (title && !values[title.k]) values[title.k] = titleOf(sentence, made);

  try {
    const { missing } = await openDraft(d, values, { besides });
    const rest = missing.map(({ l }) => l).join(', ');
    const lost = !items && !title && name;
    return {
      html: html`<p>Открыл форму «${d.nw}». ${lost && `Не нашёл поля для слов «${lost}». `}${rest ? `Осталось заполнить: ${rest}. Потом` : 'Проверьте её и'} нажмите «${d.createLbl ?? 'Создать'}».</p>`,
    };
  } catch {
    return {
      html: html`<p>Форму «${d.nw}» не открыл, чтобы не помешать тому, что вы сейчас заполняете.</p>`,
      acts: [['Открыть сейчас', `ask:${question}`]],
    };
  }
}
