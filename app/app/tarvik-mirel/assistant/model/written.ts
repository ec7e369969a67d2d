import { type AnswerAct, html, type Markup } from '#kit';
import { lmInline } from './inline.ts';

/** An answer of the model, ready for a conversation. */
export interface Written {
  /** Its elements. */
  html: Markup[];
  acts: AnswerAct[];
  /** What it says, without the questions that it suggests. */
  plain: string;
}

/** Questions that may follow: ">> Кто должен больше всех? | Когда оплатят?" */
const FOLLOW_UPS = /^\s*>>/;

/** What lines become that begin alike, without that beginning, and follow each other. */
interface Kind {
  begins: RegExp;
  /** Each line stands for itself. */
  alone?: true;
  html(lines: string[], first: string): Markup;
}

const items = (lines: string[]): Markup[] => lines.map((line) => html`<li>${lmInline(line)}</li>`);

function table(lines: string[]): Markup {
  const rows = lines.map((line) => line.replace(/\|$/, '').split('|'));
  const isRule = (cells: string[]) => cells.every((cell) => /^\s*:?-{2,}:?\s*$/.test(cell));
  const row = (cells: string[]) => html`<tr>${cells.map((cell) => html`<td>${lmInline(cell.trim())}</td>`)}</tr>`;
  return html`<div class="tw"><table class="tbl dense">${rows.filter((cells) => !isRule(cells)).map(row)}</table></div>`;
}

const KINDS: Kind[] = [
  { begins: /^[-•*]\s+/, html: (lines) => html`<ul>${items(lines)}</ul>` },
  // Whatever stands between two items makes two lists of them, and the second goes on with its own number.
  {
    begins: /^\d+[.)]\s+/,
    html: (lines, first) => html`<ol start="${Number.parseInt(first, 10)}">${items(lines)}</ol>`,
  },
  { begins: /^\|/, html: table },
  { begins: /^#{1,4}\s+/, alone: true, html: ([line]) => html`<p><b>${lmInline(line)}</b></p>` },
  // It only looks like one of the others: "-5 % к сентябрю".
  { begins: /^(?=[-•*#]|\d+[.)])/, alone: true, html: ([line]) => html`<p>${lmInline(line)}</p>` },
  { begins: /^/, html: (lines) => html`<p>${lines.map((line, i) => [i > 0 && html`<br>`, lmInline(line)])}</p>` },
];

/** What begins and ends a block of code, which is shown as it stands. */
const FENCE = /^\s*```[^`]*$/;

const code: Kind = { begins: FENCE, html: (lines) => html`<pre>${lines.join('\n')}</pre>` };

const linesOf = (text: string): string[] => text.replaceAll('\r', '').split('\n');

/** An amount stays on one line with its unit. */
const AMOUNT_BLANKS = /(?<=\d) (?=\d{3}(?!\d)|[%₽$€]|тыс|млн|млрд|трлн)|(?<=тыс\.?|млн|млрд|трлн) (?=[₽$€])/g;

const isSaid = (line: string): boolean => !FOLLOW_UPS.test(line);

/** The elements that lines make together. */
function elements(all: readonly string[]): Markup[] {
  const parts: { kind: Kind; first: string; lines: string[] }[] = [];
  let last: Kind | undefined;
  for (const written of all.filter(isSaid)) {
    if (FENCE.test(written)) {
      last = last === code ? undefined : code;
      if (last) parts.push({ kind: code, first: written, lines: [] });
      continue;
    }
    if (last === code) {
      parts.at(-1)!.lines.push(written);
      continue;
    }
    const line = written.trim().replace(AMOUNT_BLANKS, '\u00a0');
    const kind = line ? KINDS.find(({ begins }) => begins.test(line)) : undefined;
    if (kind) {
      const rest = line.replace(kind.begins, '');
      if (kind === last && !kind.alone) parts.at(-1)!.lines.push(rest);
      else parts.push({ kind, first: line, lines: [rest] });
    }
    last = kind;
  }
  return parts.map(({ kind, first, lines }) => kind.html(lines, first));
}

/** The questions of a line, at most three. */
const questions = (line: string): string[] =>
  line
    .replace(FOLLOW_UPS, '')
    .split('|')
    .map((question) => question.trim())
    .filter(Boolean)
    .slice(0, 3);

/** Reads an answer of the model: a text with a few marks. */
export function lmMd(text: string): Written {
  const lines = linesOf(text);
  const found = elements(lines);
  const next = lines.filter((line) => !isSaid(line)).flatMap(questions);
  return {
    html: found.length ? found : [html`<p></p>`],
    acts: next.map((question) => [question, `ask:${question}`]),
    plain: lines.filter(isSaid).join('\n').trim(),
  };
}

/** The beginning of a line that may still become a mark, and waits until it is one. */
const HALF_MARK = /(?<=^|\n)[\s\d.)>|#*•`-]{1,8}$/;

/** Reads an answer that grows. What stands before an empty line is finished, unless that is code, and isn't read again. */
export function lmGrowing(): (text: string) => Markup[] {
  const finished: Markup[] = [];
  let end = 0;
  return (text) => {
    const now = text.lastIndexOf('\n\n');
    if (now > end && linesOf(text.slice(end, now)).filter((line) => FENCE.test(line)).length % 2 === 0) {
      finished.push(...elements(linesOf(text.slice(end, now))));
      end = now;
    }
    return [...finished, ...elements(linesOf(text.slice(end).replace(HALF_MARK, '')))];
  };
}
