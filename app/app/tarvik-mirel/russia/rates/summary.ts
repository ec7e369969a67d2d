import { list } from '#assistant/wording/parts.ts';
import { html, type Markup } from '#kit';

/** The norms of a year that are written in one paragraph, a line each. */
export function normList(summary: string): Markup {
  const [title] = summary.split(': ', 1);
  const norms = summary
    .slice(title.length + 2)
    .replace(/(?<=\d) (?=[\d₸])/g, '\u00a0')
    .split(/; |\. (?=С 1 января)/);
  return html`<p><b>${title}</b></p>${list(norms.map((norm) => `${norm[0].toUpperCase()}${norm.slice(1).replace(/\.$/, '')}`))}`;
}
