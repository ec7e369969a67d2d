import { list } from '#assistant/wording/parts.ts';
import { html, type Markup } from '#kit';

/** What people call by its name when they ask about it. */
const NAMED = /ндс|ндфл|взнос|мрот|прибыл|ипн|опв|осмс|кпн|мрп|мзп/g;

/** The norms of a year that are written in one paragraph, a line each. Of taxes that a question names, only theirs. */
export function normList(summary: string, question = ''): Markup {
  const [title] = summary.split(': ', 1);
  const norms = summary
    .slice(title.length + 2)
    .replace(/(?<=\d) (?=[\d₸])/g, '\u00a0')
    .split(/; |\. (?=С 1 января)/)
    .map((norm) => `${norm[0].toUpperCase()}${norm.slice(1).replace(/\.$/, '')}`);
  const names = question.toLowerCase().match(NAMED) ?? [];
  const asked = norms.filter((norm) => names.some((name) => norm.toLowerCase().includes(name)));
  return html`<p><b>${title}</b></p>${list(asked.length ? asked : norms)}`;
}
