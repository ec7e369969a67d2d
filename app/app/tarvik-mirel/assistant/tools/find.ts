/*
 * Finds records of one type by words and status, and gives the model a brief of the first few. The
 * words are tried as written and, if that finds nothing, once more with partners' names in their
 * Latin spelling. The status narrows what the words have found, and the total is counted before
 * the list is cut. A match has to hold in the text without hidden fields, so a hidden value can't
 * be confirmed by searching for it.
 */
import { clamp, inSentence, once } from '#kit';
import {
  type AnyField,
  ENT,
  idOf,
  type Row,
  searchPieces,
  searchReader,
  xOpts,
  xPlain,
  xRows,
  xShown,
  xTitle,
} from '#records';
import { bizCur } from '#shell';
import { lmBrief } from '../context/values.ts';
import { isHidden, lmRows } from '../context/visible.ts';
import { formsOf, wordsOf } from '../wording/words.ts';
import { inLatin } from './new-name.ts';
import { readableType, type Tool, textOf } from './registry.ts';

const MOST = 12;

/** Reads what records can be found by without what the model doesn't see: that could be guessed letter by letter. */
function openText(type: string): (r: Row) => string {
  // The readers are made once for the type, but what is hidden is decided for each record, as it
  // may depend on the value and the row.
  const parts = ENT[type]!.fields.map((f) => ({ f, read: searchReader(f) }));
  return (r) => {
    const open = parts.filter(({ f }) => !isHidden(f, r[f.k], r)).map(({ read }) => read(r));
    // The id is added so that a record is found by its number. Lower case is needed because the
    // words arrive in it.
    return [...open, idOf(type, r)].join(' ').toLowerCase();
  };
}

/** The records that have all the words, in any of their forms. */
export async function having(type: string, words: readonly string[], rows = lmRows(type)): Promise<readonly Row[]> {
  // Without words nothing is filtered, which lets a search by status alone work.
  if (!words.length) return rows;
  const tests = words.map((word) => [word, formsOf(word)] as const);
  const hasAll = (text: string) => tests.every(([word, isIn]) => text.includes(word) || isIn(text));
  const read = openText(type);
  const found: Row[] = [];
  // The full search text is tested first, and only records that pass have their open text put
  // together. That second test decides.
  for await (const entries of searchPieces(type, rows))
    for (const { r, text } of entries) if (hasAll(text) && hasAll(read(r))) found.push(r);
  return found;
}

/** The words of clients' and suppliers' names, which people also write in Cyrillic: "Велмора". */
const partners = (): string[] =>
  ['company', 'supplier'].flatMap((type) => xRows(type).flatMap((r) => wordsOf(xTitle(type, r))));

/** The records with a status that is named by its code or a part of its label. */
function havingStatus(rows: readonly Row[], f: AnyField, name: string): Row[] {
  // The name must come in lower case. A code has to match in full, a label only in part: "опла"
  // finds "Оплачен".
  const isMeant = once(
    (value: unknown) => String(value).toLowerCase() === name || xPlain(f, value).toLowerCase().includes(name),
  );
  const all = xOpts(f);
  // An unknown status fails with the labels there are, so that the model can choose again. Where
  // the field lists no options, it just finds nothing.
  if (all.length && !all.some(([value]) => isMeant(value)))
    throw new Error(`Нет такого статуса: ${name}. Есть: ${all.map(([, label]) => label).join(', ')}`);
  return rows.filter((r) => isMeant(r[f.k]));
}

export const findTool: Tool = {
  name: 'find_records',
  description:
    'Ищет записи одного типа по словам (клиент, номер, товар, сотрудник) и статусу. Возвращает число найденных и до 12 записей: id, название, статус, сумма, даты, контрагент.',
  inputSchema: {
    type: 'object',
    properties: {
      type: { type: 'string', description: 'Тип записи, например invoice, deal, sku' },
      query: { type: 'string', description: 'Слова для поиска; пусто — все записи' },
      status: { type: 'string', description: 'Статус: код или название, необязательно' },
      limit: { type: 'number', description: 'Сколько вернуть, до 12' },
    },
    required: ['type'],
  },
  async execute(input, { step }) {
    // Throws for types whose records the model may not see, before anything is searched.
    const { type, one, many, forms = [], status, F, bizK } = readableType(input);
    const query = textOf(input.query);
    const wanted = textOf(input.status).toLowerCase();
    // "Счёт Velmora" is any invoice of theirs.
    const isOther = (word: string) => word.length > 1 && !formsOf(word)([one, many, ...forms].join(' '));
    // A query of nothing but the type's own name leaves no words, and so finds all the rows shown.
    const search = (text: string) =>
      having(type, wordsOf(text.toLowerCase()).filter(isOther), lmRows(type, xShown(type)));
    let found = await search(query);
    // Names are respelt only after an empty result, and the second search runs only if that
    // changed the text.
    const spelt = found.length ? query : inLatin(query, partners());
    if (spelt !== query) found = await search(spelt);
    if (wanted && status) found = havingStatus(found, F[status.k]!, wanted);
    const result = found.length ? `найдено ${found.length}` : 'ничего';
    step('search', `Ищу: ${inSentence(many)}${query && ` «${query}»`} — ${result}`);
    // A missing, zero or unreadable limit becomes 8; 50 becomes 12, and -3 becomes 1.
    const items = found.slice(0, clamp(Math.trunc(Number(input.limit)) || 8, 1, MOST));
    const biz = bizK && bizCur();
    return {
      type,
      ...(wanted && !status && { status: 'У этих записей его нет: показаны с любым состоянием' }),
      ...(biz && {
        only: `Записи «${biz.name}» и общие, как на экране. Весь холдинг пользователь выбирает вверху слева.`,
      }),
      total: found.length,
      items: items.map((r) => lmBrief(type, r)),
    };
  },
};
