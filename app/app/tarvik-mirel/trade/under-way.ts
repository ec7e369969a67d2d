import type { Answer } from '#assistant/answers/topics.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { html } from '#kit';
import { cnt, ENT, xPlain, xRows, xTitle } from '#records';

/** What the assistant tells of the papers of a type that haven't come to one of the last statuses. */
export function underWay(type: string, ...last: unknown[]): Answer {
  const { route, tab, F } = ENT[type]!;
  const open = xRows(type).filter(({ st }) => !last.includes(st));
  return {
    html: html`<p>В работе <b>${cnt(type, open.length)}</b>${open.length ? ':' : '.'}</p>
      ${listFirst(open, (r) => html`${recordLink(type, String(r.id), xTitle(type, r))}: ${xPlain(F.st, r.st).toLowerCase()}`)}`,
    acts: [['Открыть весь список', `go:${route}.${tab}`]],
  };
}
