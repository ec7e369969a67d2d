import { $, element, html, ibtn, place } from '#kit';
import { can } from '../../engine/rights.ts';
import { xColDef } from '../pipeline/columns.ts';

/** The buttons of rows and cells come when the pointer first reaches them: a page of rows would hold hundreds. */
document.addEventListener('pointerover', ({ target }) => {
  const cell = (target as Element).closest<HTMLElement>('.xt [data-x] > td');
  if (!cell || 'busy' in cell.dataset) return;
  const row = cell.parentElement!;
  const type = row.dataset.x!;
  const attrs = html`tabindex="-1" data-guest`;
  const acts = row.lastElementChild!;
  if (!acts.firstElementChild)
    place(
      acts,
      html`${can(type, 'edit') && ibtn('edit', 'xlEdit', 'Изменить', { cls: 'ghost sm', s: 16, attrs })}${ibtn('more', 'xlMore', 'Действия', { cls: 'ghost sm', s: 16, attrs })}`,
    );
  if (cell.dataset.k && !$('.pen', cell))
    cell.append(
      element(ibtn('pen', 'xlIE', `Изменить ${xColDef(type, cell.dataset.k).l}`, { cls: 'pen xs', s: 13, attrs })),
    );
  if (cell.scrollWidth > cell.clientWidth) cell.title = cell.textContent!.trim();
});
