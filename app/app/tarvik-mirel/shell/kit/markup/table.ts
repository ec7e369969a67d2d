import { html, type Markup, type Piece } from './html.ts';

export interface Column<Row> {
  /** The header; an empty one suits buttons. */
  l: Piece;
  /** What a cell shows: a field of the row, or what `r` makes of the row. */
  k?: keyof Row;
  r?: (row: Row, index: number) => Piece;
  num?: boolean;
  sort?: boolean;
  /** The width in pixels. */
  w?: number;
  /** `cut` gives way to the columns behind it, and `extra` is left out where there is little room. */
  cls?: string;
}

export interface TableOptions<Row> {
  id?: string;
  cls?: string;
  /** The height from which the table scrolls. */
  maxh?: number;
  /** The arrows lead from cell to cell, and for Tab each row is one stop. */
  sheet?: boolean;
  /** Attributes of a row, such as the action that opens it. */
  row?: (row: Row, index: number) => Markup;
}

/** For those who listen, a column always has a name. */
const NAMELESS = html`<span class="heard">Действия</span>`;

/** What stands around the rows of a table: its heads, and the place in which it scrolls. */
export function tableFrame<Row>(
  columns: readonly Column<Row>[],
  body: Piece,
  { id, cls = '', maxh, sheet }: TableOptions<Row> = {},
): Markup {
  const heads = columns.map(
    ({ l, num, sort, w, cls }) =>
      html`<th class="${num && 'num'} ${sort && 'sortable'} ${cls}"${sort && html` data-a="sortTbl" tabindex="0"`}${w && html` style="width:${w}px"`}>${l || NAMELESS}</th>`,
  );
  return html`<div class="tw"${maxh && html` style="max-height:${maxh}px"`}><table class="tbl ${columns.at(-1)?.l === '' && 'acting'} ${sheet && 'sheet'} ${cls}"${id && html` id="${id}"`}><thead><tr>${heads}</tr></thead>${body}</table></div>`;
}

export function tableRow<Row>(
  columns: readonly Column<Row>[],
  row: Row,
  index: number,
  { sheet, row: rowAttrs }: TableOptions<Row> = {},
): Markup {
  const cells = columns.map(
    ({ k, r, num, cls = '' }) =>
      html`<td class="${num && 'num'} ${cls}">${r ? r(row, index) : k !== undefined && String(row[k] ?? '')}</td>`,
  );
  return html`<tr ${sheet && html`focusgroup="toolbar inline"`} ${rowAttrs?.(row, index)}>${cells}</tr>`;
}

/** A plain table for a few dozen rows; `longTable` has any number of them. Records have their own lists. */
export const tableHTML = <Row>(
  columns: readonly Column<Row>[],
  rows: readonly Row[],
  options: TableOptions<Row> = {},
): Markup =>
  tableFrame(columns, html`<tbody>${rows.map((row, i) => tableRow(columns, row, i, options))}</tbody>`, options);
