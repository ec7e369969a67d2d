import { TAX } from '#data';
import { html, parseMoney } from '#kit';
import { type AnyField, can, denyMsg, type Ent, type Row, xDefaults, xVatInfo } from '#records';
import { openDraft } from '../tools/draft.ts';
import { draftFields } from '../tools/typed.ts';
import { typeIn } from './forms/named-type.ts';
import { RULES } from './forms/rules.ts';
import { Sentence } from './forms/sentence.ts';
import type { Answer } from './topics.ts';

const ASKING = String.raw`(?:(?:пожалуйста|давай|хочу|нужно|надо|можешь|помоги|мне)[\s,]+)*`;
const MAKING = new RegExp(
  String.raw`^[^\p{L}]*${ASKING}(?:${[
    'нов(?:ая|ый|ое|ую)',
    'созда(?:й|йте|ть)',
    'выстав(?:ь|ьте|и|ите|ить)',
    'оформ(?:и|ите|ить|ляй)',
    'завед(?:и|ите)|завести',
    'добав(?:ь|ьте|ить)',
    'запланир(?:уй|уйте|овать)|назнач(?:ь|ьте|ить)',
    // "Поставь сервер на паузу" is something else.
    'постав(?:ь|ьте|ить)(?=.*(?:задач|встреч|созвон|звонок))',
    '(?:хочу|ухожу|иду|нужен|взять)(?:\\s+(?:в|на|взять))*(?=\\s+(?:отпуск|отгул|больничн|командировк))',
  ].join('|')})(?!\p{L})(?:\s+нов(?:ый|ую|ое|ого|ой)(?!\p{L}))?`,
  'iu',
);

/** The line of an order or invoice that comes to the total, with its VAT. */
function lineFor(d: Ent, f: AnyField, r: Row, n: string): Row {
  const [vat, isIncluded] = xVatInfo(d.type, r);
  const total = parseMoney(r[f.k]);
  return { n: n || (f.cat ? '' : 'Услуги'), p: isIncluded || !(total > 0) ? total : TAX.net(total, vat) };
}

/** "Поставь задачу Невельскому проверить склад" opens that task's form, which the user completes and saves. */
export async function newRecordAnswer(question: string): Promise<Answer | undefined> {
  const [making] = MAKING.exec(question) ?? [];
  const made = making && typeIn(question.slice(making.length));
  if (!made) return;
  const { d, kind } = made;
  if (!can(d.type, 'create')) return { html: html`<p>${denyMsg(d.type, 'create')}.</p>` };

  const sentence = new Sentence(made.rest);
  const first = xDefaults(d);
  const fields = draftFields(d, first);
  const values: Row = kind === undefined ? {} : { type: kind };
  for (const rule of RULES) Object.assign(values, rule(sentence, fields, first));
  // "Договор аренды" is one name, while "встреча: план продаж" has one of its own.
  if (kind !== undefined && /^\s+[а-яё]/.test(sentence.rest)) sentence.rest = made.name + sentence.rest;
  const { name } = sentence;
  // Where a record has no name, the rest says what it is for.
  const items = fields.find(({ t }) => t === 'lines');
  const title = fields.find(({ k, t, req }) => (d.tk ? k === d.tk : t === 'textarea' && req));
  // A price without VAT can't make every total to the kopeck.
  const besides = d.F.vat && items && values[items.k] ? { incl: true } : {};
  if (items && (name || values[items.k]))
    values[items.k] = [lineFor(d, items, { ...first, ...values, ...besides }, name)];
  else if (title) values[title.k] = name;

  try {
    const { missing } = await openDraft(d, values, { besides });
    const rest = missing.map(({ l }) => l).join(', ');
    return {
      html: html`<p>Открыл форму «${d.nw}». ${rest ? `Осталось заполнить: ${rest}. Потом` : 'Проверьте её и'} нажмите «${d.createLbl ?? 'Создать'}».</p>`,
    };
  } catch {
    return {
      html: html`<p>Форму «${d.nw}» не открыл, чтобы не помешать тому, что вы сейчас заполняете.</p>`,
      acts: [['Открыть сейчас', `ask:${question}`]],
    };
  }
}
