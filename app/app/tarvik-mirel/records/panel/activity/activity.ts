/*
 * Merges a record's comments and history into one timeline, above which stand the box for a new
 * comment and the filter. `af` decides which of the two kinds go in, and pressing the filter
 * stores the choice as the panel's `af`.
 */
import { count, EMPTY, html, type Markup, seg } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf } from '../../engine/lookup.ts';
import { xMeta } from '../../engine/meta.ts';
import { can, seesNotes } from '../../engine/rights.ts';
import { panelAction, type Shown } from '../shown.ts';
import { commentHTML } from './comment.ts';
import { commentBox } from './composer.ts';
import { historyHTML } from './history.ts';

/** The conversation about a record and its history, newest first: all, comments alone, or history. Partners see none of it. */
export function xdActivity(t: string, r: Row, af: Shown['af']): Markup {
  if (!seesNotes(t)) return EMPTY;
  const id = idOf(t, r);
  const { c, h } = xMeta(t, id);
  // Each line pairs its time with a function that draws it, so that two kinds of entries can be
  // sorted alike.
  const comments = af === 'h' ? [] : c.map((one) => ({ at: one.at, show: () => commentHTML(t, id, one) }));
  const history = af === 'c' ? [] : h.map((one) => ({ at: one.at, show: () => historyHTML(ENT[t]!, r, one) }));
  // The sort is stable: at the same time, a comment stands above a history entry.
  const lines = [...comments, ...history].sort((a, b) => b.at - a.at);
  // The counts take in all comments and events, whatever the filter hides.
  return html`<div class="stack">${can(t, 'view') && commentBox(t, id)}
    <div class="row">
      ${seg(
        [
          ['all', 'Всё'],
          ['c', 'Комментарии'],
          ['h', 'История'],
        ],
        af,
        'xdAf',
      )}
      <span class="muted">${count(c.length, 'комментарий', 'комментария', 'комментариев')}, ${count(h.length, 'событие', 'события', 'событий')}</span>
    </div>
    <div class="timeline">${lines.length ? lines.map(({ show }) => show()) : html`<p class="muted">Здесь пока пусто</p>`}</div>
  </div>`;
}

panelAction('xdAf', (now, { dataset: { v } }) => {
  now.af = v as Shown['af'];
});
