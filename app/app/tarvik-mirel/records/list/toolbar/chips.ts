import { data, html, ibtn, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { criterionText } from '../pipeline/criteria.ts';
import { listAction } from '../refresh.ts';
import { xl } from '../state.ts';

/** Whether something is searched or filtered for. */
export const xDirty = (type: string): boolean => !!xl(type).q.trim() || xFlCount(type) > 0;

/** How many filters are set. */
export const xFlCount = (type: string): number => Object.keys(xl(type).fl).length;

/** What the list is searched and filtered for, each with a way to drop it. */
export function xvChips(type: string): Markup {
  const { q, fl } = xl(type);
  const { F } = ENT[type]!;
  const drop = (title: string, k: string) =>
    ibtn('x', 'xlChipX', title, { cls: 'ghost xs', s: 12, data: { t: type, k } });
  const search = q.trim();
  return html`<div class="chips"${!xDirty(type) && html` hidden`}>
    ${search && html`<span class="chip">«${search}»${drop('Убрать поиск', '__q')}</span>`}
    ${Object.entries(fl).map(
      ([k, c]) => html`<span class="chip">
        <button type="button"${data({ a: 'xlFilters', t: type, k })}>${F[k]?.l ?? k}: <b>${F[k] && criterionText(F[k], c)}</b></button>
        ${drop('Убрать фильтр', k)}
      </span>`,
    )}
    <button type="button" class="link"${data({ a: 'xlReset', t: type })}>Сбросить всё</button>
  </div>`;
}

listAction('xlChipX', (list, { dataset: { k = '' } }) => {
  if (k === '__q') list.q = '';
  else delete list.fl[k];
  list.page = 0;
});

listAction('xlReset', (list) => Object.assign(list, { q: '', fl: {}, page: 0 }));
