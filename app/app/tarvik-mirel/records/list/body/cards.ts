import { data, html, type Markup } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf } from '../../engine/lookup.ts';
import { xl } from '../state.ts';
import { type Body, safely } from './body.ts';
import { runs } from './runs.ts';

/** Every run but the last fills its lines, whether one, two, three, four, five or six cards stand in a line. */
const RUN = 60;

/** Any number of cards, as many in a line as fit: `drawRuns` draws those in sight, once the frame is on the page. */
export const longCards = <R>(rows: readonly R[], card: (r: R) => Markup): Body<R> => ({
  frame: html`<div class="xcards">${runs(0, rows.length, RUN)}</div>`,
  items: rows,
  item: card,
});

export function xvCards(type: string, rows: readonly Row[]): Body<Row> {
  const { sel } = xl(type);
  return longCards(rows, (r) => {
    const id = idOf(type, r);
    const on = sel.has(id);
    return html`<div class="xcard ${on && 'picked'}" role="button" tabindex="0"${on && html` aria-pressed="true"`}${data({ a: 'xlOpen', x: type, id })}>${safely(() => ENT[type]!.card?.(r))}</div>`;
  });
}
