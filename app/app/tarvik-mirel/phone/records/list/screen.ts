/*
 * Builds the screen of a record list, for one fixed type or for the type named in the screen's
 * parameter. Drawing takes two steps: `render` puts up the header, search, filters and the first
 * few rows, then `mount` has `updateRecords` fill the list up to its limit. Header, footer and add
 * button all read the same state from `mList`, so turning on selection changes all three together.
 */
import { findHTML, html, ibtn, type Piece } from '#kit';
import { can, canCreate, ENT, firstRows, forget, noAccess } from '#records';
import { mNav } from '../../shell/parts.ts';
import type { Screen } from '../../shell/screens.ts';
import { filtersHTML } from './filters.ts';
import './menu.ts';
import { recordsHTML, updateRecords } from './records.ts';
import { allButton, bulkBar, ticked } from './selection.ts';
import { mList } from './state.ts';

/** More than a phone shows of a list before it is scrolled. */
const FIRST = 12;

function render(t: string, title: string): Piece {
  if (!can(t, 'view')) return html`${mNav(title)}${noAccess(t)}`;
  const list = mList(t);
  forget(list);
  const { q, selecting } = list;
  const { searchPh = 'Поиск' } = ENT[t]!;
  return html`
    ${
      selecting
        ? mNav(`Выбрано: ${ticked(list)}`, allButton(list))
        : mNav(title, ibtn('more', 'mxListMenu', 'Действия со списком', { data: { t } }))
    }
    <div class="m-pull" data-own="pull"></div>
    ${findHTML(q, searchPh, { in: 'mxQ', t })}
    ${filtersHTML(list)}
    <section class="m-records ${selecting && 'selecting'}" data-own="${t}">${recordsHTML(list, firstRows(list, FIRST))}</section>`;
}

/** The list of a record type as a screen: of that one type, or else of the one that it is asked for. */
export function listScreen(title: string, own?: string): Screen {
  // A fixed type wins over the parameter. Without one, `task` gives tasks if `ENT` has that type,
  // and an unknown or empty parameter falls back to deals, so the lookups in `ENT` below don't
  // fail.
  const typeOf = (p: string) => own ?? (ENT[p] ? p : 'deal');
  return {
    title,
    type: own,
    desc: 'Любой список системы на телефоне: поиск, быстрые фильтры и сортировка, свайп влево — изменить или удалить, свайп вправо — главное действие, долгое нажатие — все действия, «Выбрать» — массовые операции, потянуть вниз — обновить.',
    hints: [
      'Поиск и фильтры',
      'Свайп влево и вправо',
      'Долгое нажатие',
      'Выбор нескольких записей',
      'Потянуть вниз, чтобы обновить',
    ],
    render(p) {
      const type = typeOf(p);
      return render(type, own ? title : ENT[type]!.many);
    },
    // Goes from the 12 rows of `render` to `list.limit`, 60 at first. It looks for the drawn
    // section by its type, so it has to run after `render`.
    mount: (_, p) => updateRecords(typeOf(p)),
    foot(p) {
      const list = mList(typeOf(p));
      // The selection may still be on when the type can't be viewed, so the right is checked here
      // as well as in `render`.
      return list.selecting && can(list.type, 'view') && bulkBar(list);
    },
    fab(p) {
      const t = typeOf(p);
      return (
        !mList(t).selecting && canCreate(t) && ibtn('plus', 'xlNew', ENT[t]!.nw, { cls: 'pri', s: 26, data: { t } })
      );
    },
  };
}
