import { $, element, html, ibtn, place } from '#kit';
import { xGet } from '../../engine/lookup.ts';
import { canChange } from '../../form/body.ts';
import { xColDef } from '../pipeline/columns.ts';

/** The buttons of rows and cells come when the pointer first reaches them: a page of rows would hold hundreds. */
document.addEventListener('pointerover', ({ target }) => {
  const cell = (target as Element).closest<HTMLElement>('.xt [data-x] > td');
  if (!cell || 'busy' in cell.dataset) return;
  const row = cell.parentElement!;
  const type = row.dataset.x!;
  const attrs = html`tabindex="-1" data-guest`;
  const r = xGet(type, row.dataset.id);
  const editable = !!r && canChange(type, r);
  const acts = row.lastElementChild!;
  if (acts.childElementCount !== (editable ? 2 : 1))
    place(
      acts,
      html`${editable && ibtn('edit', 'xlEdit', 'Изменить', { cls: 'ghost sm', s: 16, attrs })}${ibtn('more', 'xlMore', 'Действия', { cls: 'ghost sm', s: 16, attrs })}`,
    );
  // Columns may have changed their places since the pointer was here.
  const { k } = cell.dataset;
  const label = k && `Изменить ${xColDef(type, k).l}`;
  const pen = $('.pen', cell);
  if (pen?.title !== label) {
    pen?.remove();
    if (label) cell.append(element(ibtn('pen', 'xlIE', label, { cls: 'ghost pen xs', s: 12, attrs })));
  }
});
