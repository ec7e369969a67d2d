import { html } from '#kit';
import { ENT, idOf, type Row, searchPieces, xPlain, xRows, xTitle } from '#records';
import { list, recordLink } from './parts.ts';
import { type Answer, finder } from './topics.ts';
import { formsOf, wordsOf } from './words.ts';

const MOST = 5;

interface Hit {
  type: string;
  r: Row;
  score: number;
  /** The question names its type and says which one is meant: "Сделка с Velmora", "Задачи Ильи". */
  meant: boolean;
}

/** What people ask with, which says nothing of what they ask for. */
const isAsking = finder(
  'покаж найд найт поищ открой откройте открыть какой какая какие каких такой такая сколько стоит стоят есть нужн можно расскаж',
);

/** Has a number or a name in it, and doesn't only want to know how many there are. */
const NAMES = /^(?![Сс]колько).*(?:\d{3}|[A-Za-z]{3}|\s\p{Lu})/su;

type Test = (text: string) => boolean;

const fitting = (names: readonly Test[], text: string): number => names.filter((isIn) => isIn(text)).length;

/** The records that fit the question best, as far as the user may see them. */
export async function findRecords(question: string): Promise<Hit[]> {
  const names = wordsOf(question)
    .filter((word) => word.length > 3 && !isAsking(word))
    .map(formsOf);
  const best: Hit[] = [];
  for (const [type, d] of Object.entries(names.length ? ENT : {})) {
    const kind = [d!.one, d!.many, ...(d!.forms ?? [])].join(' ');
    const own = names.filter((isIn) => !isIn(kind));
    const isNamed = own.length < names.length;
    for await (const entries of searchPieces(type, xRows(type)))
      for (const { r, text } of entries) {
        const number = fitting(own, text);
        // Of a type that is named, only those are meant that have something else of what is asked for.
        if (own.length && !number) continue;
        const inTitle = number && fitting(own, xTitle(type, r));
        const score = 2 * (names.length - own.length) + number + (inTitle && (inTitle === own.length ? 1 : 0.5));
        if (score <= (best[MOST - 1]?.score ?? 0)) continue;
        const meant = isNamed && number > 0 && number === own.length && NAMES.test(question);
        best.push({ type, r, score, meant });
        best.sort((a, b) => b.score - a.score).splice(MOST);
      }
  }
  return best.filter(({ score }) => score >= Math.min(2, names.length));
}

function line({ type, r }: Hit) {
  const { one, status, fields } = ENT[type]!;
  const state =
    status &&
    xPlain(
      fields.find(({ k }) => k === status.k),
      r[status.k],
      r,
    );
  return html`${recordLink(type, idOf(type, r), xTitle(type, r))} <span class="muted">· ${one}${state && ` · ${state}`}</span>`;
}

export const recordsAnswer = (found: readonly Hit[]): Answer | undefined =>
  found.length
    ? {
        html: html`<p>Нашёл в системе:</p>${list(found.map(line))}`,
        acts: [['Что важного сегодня?', 'ask:Что важного сегодня?']],
      }
    : undefined;

export const searchAnswer = async (question: string): Promise<Answer | undefined> =>
  recordsAnswer(await findRecords(question));
