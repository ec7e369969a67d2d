import { A, copyText, mobileOn, S, toast } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xChanged } from '../../engine/changes.ts';
import { xGet } from '../../engine/lookup.ts';
import { setMark, xFav } from '../../engine/meta.ts';
import { xOpen } from '../../engine/open-record.ts';
import { xModDenied } from '../../engine/rights.ts';
import { xForm } from '../../form/form.ts';
import { xAskDelete } from './delete.ts';
import { xDup } from './duplicate.ts';
import { ownActs, runAct } from './own-actions.ts';
import { onRecord } from './record-of.ts';

onRecord('xActOpen', (type, id) => xOpen(type, id));
onRecord('xActEdit', (type, id, { dataset: { k } }) => xForm(type, id, { focus: k }));
onRecord('xlEdit', (type, id) => xForm(type, id));
onRecord('xActDup', xDup);
onRecord('xActDel', xAskDelete);

/** A click on a row opens its record, but not one that meant a control in it or ended a selection of text. */
A.xlOpen = (row, event) => {
  const inner = (event?.target as Element | undefined)?.closest('input, select, textarea, a, label, [data-busy]');
  const selected = (event as MouseEvent | undefined)?.detail && getSelection()?.type === 'Range';
  if (!selected && !(inner && row.contains(inner))) A.xActOpen?.(row);
};

onRecord('xActRun', (type, id, el) => {
  const r = xGet(type, id);
  const k = Number(el.dataset.k);
  // What the button offered may have been done or taken from the user since.
  return r && ownActs(type, r).some((act) => act.k === k) && runAct(type, r, k, el);
});

onRecord('xActLink', (type, id) => {
  const d = ENT[type]!;
  // Where the section of the record is closed to the user, it opens above the present one.
  const { route, tab } = d.route && !xModDenied(d.route) ? d : S;
  const [page] = location.href.split('#');
  return copyText(
    `${page}#${route}${tab ? `.${tab}` : ''}~${type}:${encodeURIComponent(id)}`,
    'Ссылка на запись скопирована',
  );
});

onRecord('xActFav', (type, id) => {
  const on = !xFav(type, id);
  setMark(type, id, 'fav', on);
  xChanged(type, id);
  if (on) toast(`Добавлено в избранное${mobileOn() ? '' : '. Ищите в поиске Ctrl K'}`);
  else toast('Убрано из избранного', 'info');
});
