import type { Answer } from '#assistant/answers/topics.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { html } from '#kit';
import { cnt, ENT, type Row, xPlain, xRows, xTitle } from '#records';

/** What the assistant tells of the papers of a type whose status isn't one of the last ones. */
export function underWay(type: string, last = ['done']): Answer {
  const { route, tab, F } = ENT[type]!;
  const open = (xRows(type) as readonly Row[]).filter(({ st }) => !last.includes(String(st)));
  return {
    html: html`<p>В работе <b>${cnt(type, open.length)}</b>${open.length ? ':' : '.'}</p>
      ${listFirst(open, (r) => html`${recordLink(type, String(r.id), xTitle(type, r))}: ${xPlain(F.st, r.st).toLowerCase()}`)}`,
    acts: [['Открыть весь список', `go:${route}.${tab}`]],
  };
}
