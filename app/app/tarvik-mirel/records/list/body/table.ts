/*
 * Turns one page of a list into a table that is drawn piece by piece. The page is cut from all
 * rows, split into lines for records and group heads, and framed as empty runs between head and
 * foot. `item` builds the cells of a line only when its run is drawn. Selection, grouping and
 * collapsed groups come from the list's shared state, while the totals cover all pages.
 */
import { data, fmx, groupBy, html, ic, type Markup, type Piece } from '#kit';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { cnt, ENT } from '../../descriptor/registry.ts';
import { idOf } from '../../engine/lookup.ts';
import { xPlain } from '../../engine/plain.ts';
import { can } from '../../engine/rights.ts';
import { xFmt } from '../../fields/display.ts';
import { isEmpty } from '../../fields/empty.ts';
import { isOpenField } from '../../fields/fixed.ts';
import { type ListColumn, sortNow, xCols } from '../pipeline/columns.ts';
import { groupOf } from '../pipeline/groups.ts';
import { xBase } from '../pipeline/rows.ts';
import { xl } from '../state.ts';
import { type Body, nameOf, safely } from './body.ts';
import { runs } from './runs.ts';
import { total } from './total.ts';
import { tracksOf } from './tracks.ts';

/**
 * Lines in one `tbody`: 60 lines make runs of 25, 25 and 10.
 */
const RUN = 25;

/** Fields that hold a table of their own, which no cell has room for. */
const isTable = ({ t }: AnyField): boolean => t === 'lines' || t === 'check';

/** Whether a cell can be edited in the list itself. */
const isOpen = ({ f, r: own }: ListColumn, r: Row): boolean =>
  !!f && !own && (f.when?.(r) ?? true) && isOpenField(f, r) && !['textarea', 'code', 'tags', 'users'].includes(f.t);

/**
 * A column's own renderer wins, then a computed column without a field falls back to plain text.
 * Fields that hold a table are put as text, unless they bring their own format or are empty.
 */
function cellHTML({ k, f, r: own }: ListColumn, r: Row): Piece {
  if (own) return own(r);
  if (!f) return String(r[k] ?? '');
  return isTable(f) && !f.fmt && !isEmpty(r[k]) ? xPlain(f, r[k], r) : xFmt(f, r[k], r);
}

const tick = (action: string, label: string, on: boolean, type: string, more?: Markup): Markup =>
  html`<label><input type="checkbox" aria-label="${label}"${more}${data({ a: action, t: type })}${on && html` checked`}></label>`;

/** The keys of a row do what its box does, so it is no stop of its own. */
const NO_STOP = html` tabindex="-1"`;

function headHTML(type: string, columns: readonly ListColumn[], page: readonly Row[]): Markup {
  const list = xl(type);
  const sort = sortNow(list);
  // `every` is true for an empty page, so without the length check the box would be ticked over no
  // rows.
  const all = page.length > 0 && page.every((r) => list.sel.has(idOf(type, r)));
  return html`<tr focusgroup="toolbar">
    <th>${tick('xlAll', 'Выбрать все на странице', all, type)}</th>
    ${columns.map(({ k, l, num, state }) => {
      const dir = sort?.k === k && sort.dir;
      return html`<th class="${num && 'num'} ${state && 'state'}" aria-sort="${dir ? `${dir}ending` : 'none'}">
        <button type="button"${data({ a: 'xlSort', t: type, k })}>${l}${dir && ic(dir === 'desc' ? 'chevd' : 'chevu', 12)}</button>
      </th>`;
    })}
    <td aria-label="Действия"></td>
  </tr>`;
}

function footHTML(type: string, columns: readonly ListColumn[], rows: readonly Row[]): Markup | false {
  // A column's own `sum` decides, also when it is false; otherwise money fields are summed unless
  // they opt out.
  const summed = columns.map((column) => column.sum ?? (column.f?.t === 'money' && column.f.sum !== false));
  if (rows.length < 2 || !summed.includes(true)) return false;
  const label = `Итого, ${cnt(type, rows.length)}`;
  // The first cell gives its place to the label, which may run long if the second column has no
  // sum beside it.
  const cells = columns.map(
    ({ k, num, state }, i) =>
      html`<td class="${num && 'num'} ${state && 'state'} ${i === 0 && !summed[1] && 'long'}">${i === 0 ? label : summed[i] && html`<b>${total(rows, k)}</b>`}</td>`,
  );
  return html`<tfoot><tr><td></td>${cells}<td></td></tr></tfoot>`;
}

/** What stands in the table: a record, or the head of the records that share a value. */
type Line = { r: Row } | { group: string; rows: Row[] };

/** The lines of a page. Each group begins with its head, also where a page begins inside it. */
function linesOf(type: string, rows: readonly Row[], page: readonly Row[]): Line[] {
  const { grp, collapsed } = xl(type);
  if (!grp) return page.map((r) => ({ r }));
  // Grouped over all pages, so that a head counts and sums its whole group. With 60 records in the
  // first group and 50 to a page, the second page repeats the head with 60 and lists the remaining
  // 10.
  const groups = groupBy(rows, (r) => groupOf(type, grp, r));
  return [...groupBy(page, (r) => groupOf(type, grp, r))].flatMap(([group, own]) => [
    { group, rows: groups.get(group)! },
    ...(collapsed.has(group) ? [] : own.map((r) => ({ r }))),
  ]);
}

/** The current page of a list as a table. */
export function xvTable(type: string, rows: readonly Row[]): Body<Line> {
  const d = ENT[type]!;
  const list = xl(type);
  const { sel, grp, collapsed, dens, page: at, ps } = list;
  // Cut before groups are collapsed, so collapsed records still take up their places and such a
  // page just shows fewer lines.
  const page = rows.slice(at * ps, (at + 1) * ps);
  const lines = linesOf(type, rows, page);
  const columns = xCols(list);
  const editable = can(type, 'edit');
  // Only the first summed money column gets a total in the group heads.
  const money = columns.find(({ f }) => f?.t === 'money' && f.sum !== false);

  const groupHTML = (group: string, own: readonly Row[]): Markup => {
    const open = !collapsed.has(group);
    // Group lines exist only while `grp` is set, so the field is looked up here and not for plain
    // lists.
    const f = d.F[grp]!;
    return html`<tr class="group"${data({ a: 'xlGrpT', t: type, v: group })}>
      <td colspan="${columns.length + 2}">
        <button type="button" class="btn icon ghost xs" aria-label="Записи группы: ${group ? xPlain(f, own[0][grp], own[0]) : 'Не указано'}" aria-expanded="${String(open)}">${ic(open ? 'chevd' : 'chevr', 14)}</button>
        ${group ? xFmt(f, own[0][grp], own[0]) : 'Не указано'}
        <span class="cnt">${fmx(own.length)}</span>
        ${money && html`<span class="num muted">${total(own, money.k)}</span>`}
      </td>
    </tr>`;
  };

  const rowHTML = (r: Row): Markup => {
    const id = idOf(type, r);
    // Read when the row is drawn, so a row drawn again shows the selection of that moment.
    const on = sel.has(id);
    return html`<tr tabindex="0" aria-label="${nameOf(type, r)}" aria-selected="${String(on)}" class="${on && 'picked'} ${d.rowCls?.(r)}"${data({ a: 'xlOpen', x: type, id })}>
      <td>${tick('xlSel', 'Выбрать', on, type, NO_STOP)}</td>
      ${columns.map((column) => {
        const { k, num, cls, state } = column;
        return html`<td class="${num && 'num'} ${state && 'state'} ${cls}"${data({ k: editable && isOpen(column, r) ? k : undefined })}>${safely(() => cellHTML(column, r))}</td>`;
      })}
      <td></td>
    </tr>`;
  };

  // Widths are measured on the records before view, search and filters, so typing a search or
  // turning a page does not shift the columns.
  return {
    frame: html`<table role="grid" aria-label="${d.many}" aria-multiselectable="true" class="tbl xt ${dens}" style="${tracksOf(columns, xBase(list))}">
      <thead>${headHTML(type, columns, page)}</thead>${runs(0, lines.length, RUN, 'tbody')}${footHTML(type, columns, rows)}
    </table>`,
    items: lines,
    // A group line has `rows` but no `r`, which tells the two kinds apart.
    item: (line) => ('r' in line ? rowHTML(line.r) : groupHTML(line.group, line.rows)),
  };
}
