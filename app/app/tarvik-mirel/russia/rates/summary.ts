import { list } from '#assistant/wording/parts.ts';
import { finder } from '#assistant/wording/words.ts';
import { html, type Markup } from '#kit';
import { KAZAKH, NARROWING, RUSSIAN } from './names.ts';

const NAMES = Object.entries({ ...RUSSIAN, ...KAZAKH, ...NARROWING }).map(
  ([name, words]) => [name, finder(words)] as const,
);

/** The norms of a year that are written in one paragraph, a line each. Of taxes that a question names, only theirs. */
export function normList(summary: string, question = ''): Markup {
  const [title] = summary.split(': ', 1);
  const norms = summary
    .slice(title.length + 2)
    .replace(/(?<=\d) (?=[\d₸])/g, '\u00a0')
    .split(/; |\. (?=С 1 января)/)
    .map((norm) => `${norm[0].toUpperCase()}${norm.slice(1).replace(/\.$/, '')}`);
  const names = NAMES.filter(([, isNamed]) => isNamed(question));
  const has = (text: string) => names.some(([name]) => text.toLowerCase().includes(name));
  // First those that begin with it: others only mention it.
  const isMain = (norm: string) => Number(has(norm.split(' ', 2).join(' ')));
  const asked = norms.filter(has).sort((a, b) => isMain(b) - isMain(a));
  return html`<p><b>${title}</b></p>${list(asked.length ? asked : norms)}`;
}
