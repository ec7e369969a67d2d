import { $, data, html, ibtn, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { criterionText } from '../pipeline/criteria.ts';
import { listAction } from '../refresh.ts';
import { xl } from '../state.ts';

/** Whether something is searched or filtered for. */
export const xDirty = (type: string): boolean => !!xl(type).q.trim() || xFlCount(type) > 0;

/** How many filters are set. */
export const xFlCount = (type: string): number => Object.keys(xl(type).fl).length;

/** What the list is filtered by, each with a way to drop it. What is searched for stands in its field. */
export function xvChips(type: string): Markup {
  const { fl } = xl(type);
  const { F } = ENT[type]!;
  return html`<div class="chips"${!xFlCount(type) && html` hidden`}>
    ${Object.entries(fl).map(
      ([k, c]) => html`<span class="chip">
        <button type="button"${data({ a: 'xlFilters', t: type, k })}>${F[k]?.l ?? k}: <b>${F[k] && criterionText(F[k], c)}</b></button>
        ${ibtn('x', 'xlChipX', 'Убрать фильтр', { cls: 'ghost xs', s: 12, data: { t: type, k }, about: F[k]?.l })}
      </span>`,
    )}
    <button type="button" class="link"${data({ a: 'xlReset', t: type })}>Сбросить всё</button>
  </div>`;
}

listAction('xlChipX', (list, { dataset: { k = '' } }) => {
  delete list.fl[k];
  list.page = 0;
});

listAction('xlReset', (list, link) => {
  Object.assign(list, { q: '', fl: {}, page: 0 });
  // The link goes away, and what comes next is another search.
  $('.find input', link.closest('.xv')!)?.focus();
});
