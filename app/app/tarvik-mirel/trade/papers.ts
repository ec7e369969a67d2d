import type { Answer } from '#assistant/answers/topics.ts';
import { list, recordLink } from '#assistant/wording/parts.ts';
import { html, labelOf, type Status } from '#kit';
import { cnt, ENT, xGet, xTitle } from '#records';

/** So many are named; the screen shows the others. */
const MOST = 5;

/** What the assistant tells of the papers of a type that aren't done yet. */
export function underWay<S extends string>(
  type: string,
  open: readonly { id: string; st: S }[],
  statuses: readonly Status<S>[],
): Answer {
  const { route, tab } = ENT[type]!;
  return {
    html: html`<p>В работе <b>${cnt(type, open.length)}</b>${open.length ? ':' : '.'}</p>
      ${list(
        open
          .slice(0, MOST)
          .map(
            ({ id, st }) =>
              html`${recordLink(type, id, xTitle(type, xGet(type, id)))}: ${labelOf(statuses, st).toLowerCase()}`,
          ),
      )}`,
    acts: [['Открыть весь список', `go:${route}.${tab}`]],
  };
}
