import { $, $$, A, afterFrame, btn, empty, fmx, html, type Markup, patch, patchItems, write } from '#kit';
import { canCreate, cnt, ENT, firstRows, type Row, xGet, xlRows, xShown } from '#records';
import { isFiltered } from './filters.ts';
import { isMovable, rowHTML } from './row.ts';
import { allLabel } from './selection.ts';
import { sortButton } from './sorting.ts';
import { mList, PAGE, type PhoneList } from './state.ts';

/** What stands there in place of rows. */
function nothing(list: PhoneList): Markup {
  const { type: t, q } = list;
  const { icon } = ENT[t]!;
  if (isFiltered(list))
    return empty(
      q.trim() ? 'search' : icon,
      'Ничего не найдено',
      'Измените запрос или сбросьте фильтры',
      btn('Сбросить фильтры', { a: 'mxReset', data: { t } }),
    );
  return empty(icon, 'Пока пусто', canCreate(t) ? 'Нажмите «+», чтобы создать первую запись' : 'Записей пока нет');
}

/** How many records there are, with `rows` of them, and how to see more. */
export function recordsHTML(list: PhoneList, rows: readonly Row[]): Markup {
  const { type: t, limit, selecting } = list;
  const found = xlRows(list);
  const n = found.length;
  const all = xShown(t).length;
  const more = n - limit;
  return html`<header><span role="status">${cnt(t, n)}${n !== all && ` из ${fmx(all)}`}</span>${sortButton(list)}</header>
    ${n ? html`<div class="panel" data-own="rows">${rows.map((r) => rowHTML(list, r))}</div>` : nothing(list)}
    ${more > 0 && btn(`Показать ещё ${Math.min(PAGE, more)} из ${fmx(more)}`, { a: 'mxMoreRows', cls: 'wide', data: { t } })}
    ${n > 0 && !selecting && html`<p class="muted">${isMovable(t, found[0]) ? 'Свайп по строке — быстрые действия, долгое нажатие — все действия' : 'Долгое нажатие на строку — все действия'}</p>`}`;
}

const shownList = () => $('#phone .m-screen:not([inert]) .m-records');

const drawRows = (el: Element, list: PhoneList, rows: readonly Row[]): void =>
  patchItems(
    $('.panel', el)!,
    rows.map((r) => rowHTML(list, r)),
  );

/** Brings the records up to date, and of what is around them only whether all of them are ticked. */
function drawRecords(type: string): void {
  const el = shownList();
  if (el?.dataset.own !== type) return;
  const list = mList(type);
  patch(el, recordsHTML(list, []));
  const rows = xlRows(list);
  if (rows.length) drawRows(el, list, rows.slice(0, list.limit));
  const all = $('#phone [data-a=mxSelAll] > span');
  if (all) write(all, allLabel(list));
}

/** How long a row takes to fold up, in milliseconds. */
const FOLD = 230;

/** The same after records have changed: those that were deleted leave their place to the next ones, not at once. */
export function updateRecords(type: string): void {
  for (const row of $$('.m-item:not([data-guest])', shownList() ?? undefined)) {
    if (xGet(type, row.dataset.id)) continue;
    row.dataset.guest = '';
    // Meanwhile it may have been brought back.
    setTimeout(() => 'guest' in row.dataset && row.remove(), FOLD);
  }
  drawRecords(type);
}

/** A letter shows the first records at once; how many there are comes a frame later. */
A.mxQ = (field: HTMLInputElement) => {
  const list = mList(field.dataset.t!);
  Object.assign(list, { q: field.value, limit: PAGE });
  // So the next drawing of the screen knows what stands there, also where it has to empty the field.
  field.setAttribute('value', field.value);
  const el = shownList()!;
  const rows = firstRows(list, PAGE);
  if (rows.length === PAGE && $('.panel', el)?.childElementCount === PAGE) {
    drawRows(el, list, rows);
    afterFrame(() => drawRecords(list.type));
  } else drawRecords(list.type);
};

A.mxMoreRows = ({ dataset: { t = '' } }) => {
  mList(t).limit += PAGE;
  drawRecords(t);
};
