import { BOUGHT_CATS } from '#data';
import { fmtD, html, inSentence, type Markup, sameDay } from '#kit';
import { ENT, type Ent, idOf, type Row, searchPieces, xPlain, xRows, xTitle } from '#records';
import { isTypeHeard } from '../context/sources.ts';
import { forPeople, mayName } from '../context/visible.ts';
import { list, recordLink } from '../wording/parts.ts';
import { finder, formsOf, wordsOf } from '../wording/words.ts';
import { dayIn } from './times.ts';
import type { Answer } from './topics.ts';

const MOST = 5;

/** What people ask with, which says nothing of what they ask for. */
const isAsking = finder(
  'покаж найд найт поищ открой. откройте. открыть. какой какая какое какие каких какую такой такая сколько стоит стоят цена. цену. есть. нужн можно расскаж сейчас сегодня когда работ лучш всего перв',
);

/** Records of these types are called by any part of their names, others by type and title: "задача Проверить топливо". */
const NAMED = ['company', 'contact', 'supplier', 'employee', 'user'];

/** So are dishes. But what the cafés sell as they have bought it is "пиво" or "молоко" as everywhere else. */
const hasName = (type: string, { cat }: Row): boolean =>
  type === 'dish' ? !BOUGHT_CATS.includes(String(cat)) : NAMED.includes(type);

const longWords = (text: string): string[] => wordsOf(text).filter(({ length }) => length > 3);

/** "Номер 201". The "№4" of a café is no search for one. */
const NUMBER = /номер\s+(\d{1,3})(?!\d)/i;

/** The words that say what a question is about. */
export const askedFor = (question: string): string[] => [
  ...longWords(question.toLowerCase()).filter((word) => !isAsking(word)),
  ...(NUMBER.exec(question)?.slice(1) ?? []),
];

interface Hit {
  type: string;
  r: Row;
  /** The words of the question that it has. */
  has: readonly string[];
  inTitle: boolean;
}

interface Found {
  hits: readonly Hit[];
  /** The type that the question names although no such record fits. */
  missing?: Ent;
  /** All hits are of this day, which the question names. */
  day?: Date;
  /** The question is about a single client, colleague or record, whom it calls by name or number. */
  isOne: boolean;
}

interface Word {
  word: string;
  isIn(text: string): boolean;
}

/** A type that a question names, and what else it asks for. */
interface Kind {
  d: Ent;
  own: readonly Word[];
}

/** What there is of these words: the types that they name, the words that any record has, and those that are names. */
async function lookUp(words: readonly Word[], isMeant: typeof isTypeHeard) {
  const kinds: Kind[] = [];
  const known = new Set<string>();
  const names = new Set<string>();
  const hits: Hit[] = [];
  for (const d of words.length ? (Object.values(ENT) as Ent[]).filter(({ type }) => isMeant(type)) : []) {
    const { type, one, many, forms = [] } = d;
    const own = words.filter(({ isIn }) => !isIn([one, many, ...forms].join(' ')));
    const isKind = own.length < words.length;
    if (isKind) kinds.push({ d, own });
    for await (const entries of searchPieces(type, own.length ? xRows(type) : []))
      for (const { r, text } of entries) {
        const has = own.filter(({ isIn }) => isIn(text));
        if (!has.length) continue;
        const [id, title] = [idOf(type, r).toLowerCase(), xTitle(type, r)];
        const isId = (word: string) => /\d/.test(word) && id.endsWith(word);
        const titled = has.filter(({ word, isIn }) => isIn(title) || isId(word));
        for (const { word } of has) known.add(word);
        const isWhole = isKind && titled.length > 1 && titled.length >= longWords(title).length;
        for (const { word } of titled) if (isWhole || hasName(type, r) || isId(word)) names.add(word);
        hits.push({ type, r, has: has.map(({ word }) => word), inTitle: titled.length > 0 });
      }
  }
  return { kinds, known, names, hits };
}

/**
 * The records that have most of the question's words, as far as the user may see them. Words that no record has don't
 * count. Who names a type wants no other: "Сделки Тамары".
 */
export async function findRecords(question: string, isMeant = isTypeHeard): Promise<Found> {
  const words = askedFor(question).map((word) => ({ word, isIn: formsOf(word) }));
  const { kinds, known, names, hits } = await lookUp(words, isMeant);
  const isOne = names.size > 0;
  // "Заказ" is meant rather than "Заказ поставщику", unless both words are there; and of two such types the one with more.
  const amount = ({ d }: Kind) => xRows(d.type).length;
  const [first] = kinds.sort(
    (a, b) => a.own.length - b.own.length || a.d.one.length - b.d.one.length || amount(b) - amount(a),
  );
  if (first && !first.own.some(({ word }) => known.has(word))) return { ...allOf(first, question), isOne };
  const meant = isOne ? hits.filter(({ has }) => has.some((word) => names.has(word))) : hits;
  // But an order from a supplier is no client's.
  const kind = kinds.find(({ d }) => meant.some(({ type }) => type === d.type)) ?? first;
  const ofKind = kind ? meant.filter(({ type }) => type === kind.d.type) : meant;
  const missing = ofKind.length ? undefined : kind?.d;
  if (missing && !isOne) return { ...allOf(kind!, question), isOne };
  const best = withMost(missing ? meant : ofKind).sort((a, b) => Number(b.inTitle) - Number(a.inTitle));
  if (isOne || kind || best[0]?.has.length >= Math.min(2, words.length)) return { hits: best, missing, isOne };
  // One word of several has to be a rare one: "Подробнее о Kubernetes", but not "Погода в Москве".
  const called = best.filter(({ inTitle }) => inTitle);
  return { hits: called.length < MOST ? called : [], isOne };
}

/** The field that says when something takes place: the day of a booking, the moment of a guard's round. */
function whenOf({ F: { date, at } }: Ent): string | undefined {
  if (date?.t === 'date') return date.k;
  return at?.moment && !at.ro ? at.k : undefined;
}

/**
 * All records of a type, or those of the day that the question names. There are none if it asks for a name that no such
 * record has: "Заказы из Мурманска", but not "последние заказы".
 */
function allOf({ d, own }: Kind, question: string): Omit<Found, 'isOne'> {
  const isNamed = own.some(({ word }) => question.includes(` ${word[0].toUpperCase()}${word.slice(1)}`));
  if (isNamed) return { hits: [], missing: d };
  const when = whenOf(d);
  const day = (when && dayIn(question)) || undefined;
  const rows = xRows(d.type).filter((r) => !day || sameDay(r[when!], day));
  return {
    hits: rows.map((r) => ({ type: d.type, r, has: [], inTitle: true })),
    missing: rows.length ? undefined : d,
    day,
  };
}

function withMost(hits: readonly Hit[]): Hit[] {
  const most = hits.reduce((so, { has }) => Math.max(so, has.length), 0);
  return hits.filter(({ has }) => has.length === most);
}

function line({ type, r }: Hit, isWho: boolean): Markup {
  const { one, status, fields, F, owner } = ENT[type]!;
  const by = isWho && owner?.(r);
  const state = status && xPlain(F[status.k], r[status.k], r);
  const due = fields.find(({ due, doneIf, k }) => due && r[k] && !doneIf?.(r));
  const text = html`${recordLink(type, idOf(type, r), xTitle(type, r))}\u00a0<span class="muted">· ${one}${type === 'contact' && !!r.ph && `\u00a0· ${r.ph}`}${state && `\u00a0· ${state}`}${by && ` · ведёт ${by}`}${
    due && ` · ${inSentence(due.l)} ${fmtD(r[due.k])}`
  }</span>`;
  return mayName(type, r) ? text : forPeople(text);
}

/** Tells what has been found, and for whom asks so, who is in charge of it. */
export function recordsAnswer({ hits, missing, day }: Found, isWho = false): Answer | undefined {
  const when = day && ` ${fmtD(day, { rel: true })}`;
  if (!hits.length) return missing && { html: html`<p>${missing.many}${when}: ничего не нашлось.</p>` };
  const { type, many, route, tab } = ENT[hits[0].type]!;
  const shown = hits.slice(0, MOST);
  const isOfKind = hits.length > 1 && hits.every((hit) => hit.type === type);
  return {
    html: html`<p>${missing && `${missing.many}: ничего не нашлось. `}${
      isOfKind ? html`${many}${when}, всего <b>${hits.length}</b>:` : 'Нашёл в системе:'
    }</p>${list(shown.map((hit) => line(hit, isWho)))}`,
    acts:
      isOfKind && route && hits.length > MOST
        ? [['Открыть весь список', `go:${route}${tab ? `.${tab}` : ''}`]]
        : [['Что важного сегодня?', 'ask:Что важного сегодня?']],
  };
}
