import { type Column, html, type Markup, open, panel, tableHTML } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { xPlain } from '../engine/plain.ts';
import type { ListOptions } from './options.ts';

/** The list of a record type, ready to stand on any screen. */
export const xView = open((type: string, options: ListOptions = {}): Markup => {
  const d = ENT[type];
  if (!d) return html``;
  const columns = d.cols
    .filter((column) => !column.hide)
    .map((column): Column<Row> => {
      const f = d.F[column.k];
      const num = column.num ?? ['money', 'number', 'pct'].includes(f?.t ?? '');
      return { l: column.l ?? f?.l ?? column.k, r: (r) => column.r?.(r) ?? xPlain(f, r[column.k], r), num };
    });
  const rows = d.rows().filter((r) => options.base?.(r as never) ?? true);
  const table = tableHTML(columns, rows.slice(0, 25), {
    row: (r) => html`data-x="${type}" data-id="${idOf(type, r)}"`,
  });
  return panel(options.title, table, { cls: `xv ${options.cls ?? ''}`, sub: options.sub, flush: true });
});
