import { data, groupBy, html, ic, type Markup, plural, sum } from '#kit';
import type { FieldType, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf } from '../../engine/lookup.ts';
import { can } from '../../engine/rights.ts';
import { xFmt } from '../../fields/display.ts';
import { type ListColumn, sortNow, xCols } from '../pipeline/columns.ts';
import { xl } from '../state.ts';
import type { Body } from './body.ts';
import { runs } from './runs.ts';
import { total } from './total.ts';

/** The width of columns whose values are all alike, and the least width of those that take the rest. */
const FIXED: Partial<Record<FieldType, number>> = { money: 96, number: 80, pct: 64, date: 100, bool: 72, range: 128 };
const LEAST: Partial<Record<FieldType, number>> = { select: 136, user: 168, biz: 168, phone: 152, users: 96 };
const TICK = 44;
const ACTS = 72;
const RUN = 25;

/** The least width of a column, and its share of what is left. Its head stays readable with the mark of the sort. */
function widthOf(type: string, { k, l, w, f }: ListColumn): [least: number, share: number] {
  const title = k === ENT[type]!.tk;
  const t = f?.t ?? 'text';
  const least = w ?? Math.max(title ? 200 : (FIXED[t] ?? LEAST[t] ?? 120), l.length * 7 + 32);
  return [least, title ? least * 2 : FIXED[t] ? 0 : least];
}

/** A group's header, in place of a row. */
interface Group {
  value: string;
  rows: Row[];
}

/** Whether a cell can be edited in the list itself. */
const isOpen = ({ f, r }: ListColumn): boolean =>
  !!f && !r && !f.ro && !f.calc && f.ie !== false && !['textarea', 'code', 'secret', 'tags', 'users'].includes(f.t);

const tick = (action: string, label: string, on: boolean, type: string): Markup =>
  html`<label><input type="checkbox" aria-label="${label}"${data({ a: action, t: type })}${on && html` checked`}></label>`;

function headHTML(type: string, columns: readonly ListColumn[], page: readonly Row[]): Markup {
  const { sel } = xl(type);
  const sort = sortNow(type);
  const all = page.length > 0 && page.every((r) => sel.has(idOf(type, r)));
  return html`<tr>
    <th>${tick('xlAll', 'Выбрать все на странице', all, type)}</th>
    ${columns.map(({ k, l, num }) => {
      const dir = sort?.k === k && sort.dir;
      return html`<th class="${num && 'num'}" aria-sort="${dir ? `${dir}ending` : 'none'}">
        <button type="button"${data({ a: 'xlSort', t: type, k })}>${l}${dir && ic(dir === 'desc' ? 'chevd' : 'chevu', 12)}</button>
      </th>`;
    })}
    <th aria-label="Действия"></th>
  </tr>`;
}

function footHTML(type: string, columns: readonly ListColumn[], rows: readonly Row[]): Markup | false {
  const summed = columns.map((column) => column.sum ?? (column.f?.t === 'money' && column.f.sum !== false));
  if (rows.length < 2 || !summed.includes(true)) return false;
  const label = `Итого, ${rows.length} ${plural(rows.length, ...ENT[type]!.forms)}`;
  const cells = columns.map(
    ({ k, num }, i) =>
      html`<td class="${num && 'num'}">${i === 0 ? label : summed[i] && html`<b>${total(rows, k)}</b>`}</td>`,
  );
  return html`<tfoot><tr><td></td>${cells}<td></td></tr></tfoot>`;
}

/** The current page of a list as a table. */
export function xvTable(type: string, rows: readonly Row[]): Body<Row | Group> {
  const d = ENT[type]!;
  const { sel, grp, collapsed, dens, page: at, ps } = xl(type);
  const page = rows.slice(at * ps, (at + 1) * ps);
  const columns = xCols(type);
  const editable = can(type, 'edit');
  const money = columns.find(({ f }) => f?.t === 'money');

  const groupOf = (r: Row): string => String(r[grp] ?? '');
  const groups = groupBy(grp ? rows : [], groupOf);
  const items = page.flatMap((r, i): (Row | Group)[] => {
    if (!grp) return [r];
    const value = groupOf(r);
    const first = i === 0 || groupOf(page[i - 1]) !== value;
    return [...(first ? [{ value, rows: groups.get(value)! }] : []), ...(collapsed.has(value) ? [] : [r])];
  });

  const groupHTML = ({
    value,
    rows,
  }: Group): Markup => html`<tr class="group"${data({ a: 'xlGrpT', t: type, v: value })}>
    <td>
      <button type="button" class="btn icon ghost xs" aria-label="Записи группы" aria-expanded="${String(!collapsed.has(value))}">
        ${ic(collapsed.has(value) ? 'chevr' : 'chevd', 14)}
      </button>
      ${value ? xFmt(d.F[grp]!, rows[0][grp], rows[0]) : 'Не указано'}
      <span class="cnt">${rows.length}</span>
      ${money && html`<span class="num muted">${total(rows, money.k)}</span>`}
    </td>
  </tr>`;

  const rowHTML = (r: Row): Markup => {
    const id = idOf(type, r);
    const on = sel.has(id);
    return html`<tr tabindex="0" class="${on && 'picked'} ${d.rowCls?.(r)}"${data({ a: 'xlOpen', x: type, id })}>
      <td>${tick('xlSel', 'Выбрать', on, type)}</td>
      ${columns.map((column) => {
        const { k, f, num, cls } = column;
        const cell = column.r ? column.r(r) : f ? xFmt(f, r[k], r) : String(r[k] ?? '');
        return html`<td class="${num && 'num'} ${cls}"${data({ k: editable && isOpen(column) ? k : undefined })}>${cell}</td>`;
      })}
      <td></td>
    </tr>`;
  };

  const widths = columns.map((column) => widthOf(type, column));
  const tracks = widths.map(([least, share]) => (share ? `minmax(${least}px, ${share}fr)` : `${least}px`)).join(' ');
  const least = TICK + sum(widths.map(([width]) => width)) + ACTS;
  const style = `--cols:${TICK}px ${tracks} ${ACTS}px;min-width:${least}px`;
  return {
    frame: html`<table class="tbl xt ${dens}" style="${style}">
      <thead>${headHTML(type, columns, page)}</thead>${runs(0, items.length, RUN, 'tbody')}${footHTML(type, columns, rows)}
    </table>`,
    items,
    item: (item) => ('rows' in item && 'value' in item ? groupHTML(item as Group) : rowHTML(item as Row)),
  };
}
