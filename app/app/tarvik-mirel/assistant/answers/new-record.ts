import { html, parseRu } from '#kit';
import { type AnyField, ENT, type Ent, type Row, xDefaults, xRows, xTitle } from '#records';
import { openDraft } from '../tools/draft.ts';
import { draftFields, isCreatable } from '../tools/typed.ts';
import type { Answer } from './topics.ts';
import { finder, formsOf, wordsOf } from './words.ts';

const isMaking = finder('новая. новый. новое. новую. созда поставь выстав оформи заведи добавь', true);

const AMOUNT = String.raw`\d[\d\s.,]*(?:(?:тыс|млн|млрд)\p{L}*\.?(?:\s*(?:₽|руб\p{L}*))?|₽|руб\p{L}*)`;
const DAY = String.raw`сегодня|завтра|\d\d?\.\d\d?\.\d{2,4}|\d\d?\s+\p{L}{3,}`;

/** The type that is to be made: the first that the sentence names with all its words. */
function typeIn(words: readonly string[]): { d: Ent; named: string[] } | undefined {
  const all = (Object.values(ENT) as Ent[]).filter(isCreatable).flatMap((d) => {
    const named = wordsOf(d.one)
      .filter((word) => word.length > 2)
      .map((word) => words.findIndex(formsOf(word)));
    return named.includes(-1) ? [] : [{ d, named }];
  });
  const [first] = all.sort((a, b) => a.named[0] - b.named[0] || b.named.length - a.named.length);
  return first && { d: first.d, named: first.named.map((i) => words[i]) };
}

/** The words of a question that name a colleague or company whom a field can hold. */
function namesFor({ t, ref }: AnyField, words: readonly string[]): string[] {
  const type = t === 'user' ? 'user' : ref;
  if (!type || !['user', 'company', 'supplier'].includes(type)) return [];
  const titles = xRows(type).map((r) => xTitle(type, r));
  return words.filter((word) => word.length > 2 && titles.some(formsOf(word)));
}

/** "Поставь задачу Невельскому проверить склад" opens that task's form, which the user completes and saves. */
export async function newRecordAnswer(question: string): Promise<Answer | undefined> {
  const [making, ...words] = wordsOf(question);
  const made = isMaking(question) && typeIn(words);
  if (!made) return;
  const { d, named } = made;
  let rest = question;
  /** Takes a part out of the sentence, with the preposition before it. */
  const take = (part: string): string | undefined => {
    const [whole, found] =
      new RegExp(String.raw`(?:(?<!\p{L})(?:со?|на|для|до|к|от|у)\s+)?(${part})`, 'iu').exec(rest) ?? [];
    if (whole) rest = rest.replace(whole, ' ');
    return found;
  };
  for (const word of [making, ...named]) take(word);

  const values: Row = {};
  const fields = draftFields(d, xDefaults(d));
  const amount = take(AMOUNT);
  const day = parseRu(new RegExp(DAY, 'iu').exec(rest)?.[0]) ? take(DAY) : undefined;
  for (const f of fields) {
    const names = namesFor(f, wordsOf(rest));
    if (names.length) values[f.k] = names.map(take).join(' ');
  }
  const title = rest
    .replace(/\s+/g, ' ')
    .replace(/ (?=[,.:!?])/g, '')
    .replace(/^[\s:,.]+|[\s,.!]+$/g, '');
  if (d.tk) values[d.tk] = title.replace(/^./, (first) => first.toUpperCase());
  const sum = fields.find(({ t }) => t === 'money' || t === 'lines');
  if (sum && amount) values[sum.k] = sum.t === 'lines' ? [{ n: title || 'Услуги', p: amount }] : amount;
  const until = fields.find(({ due }) => due);
  if (until) values[until.k] = day;

  try {
    await openDraft(d, values);
  } catch {
    return {
      html: html`<p>Форму «${d.nw}» не открыл, чтобы не помешать тому, что вы сейчас заполняете.</p>`,
      acts: [['Открыть сейчас', `ask:${question}`]],
    };
  }
  return { html: html`<p>Открыл форму «${d.nw}». Проверьте её и нажмите «${d.createLbl ?? 'Создать'}».</p>` };
}
