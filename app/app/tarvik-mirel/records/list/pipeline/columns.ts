import type { RecordColumn, Sort, View } from '../../descriptor/descriptor.ts';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xOpts } from '../../fields/options.ts';
import type { ListState } from '../state.ts';
import type { List } from './list.ts';

/** A column with all that lists need to know of it; `f` is its field, unless it is computed. */
export interface ListColumn extends RecordColumn<Row> {
  l: string;
  num: boolean;
  f?: AnyField;
}

const isOneOf = (f: AnyField, types: string): boolean => types.split(' ').includes(f.t);

export function xColDef(type: string, k: string): ListColumn {
  const d = ENT[type]!;
  const f = d.F[k];
  return { l: f?.l ?? k, num: !!f && isOneOf(f, 'money number pct'), f, ...d.cols.find((column) => column.k === k), k };
}

/** The keys of all columns that the list can show. */
export function xAllCols(type: string): string[] {
  const d = ENT[type]!;
  const declared = d.cols.map(({ k }) => k);
  const others = d.fields.filter((f) => f.col !== false && f.k !== d.key && !isOneOf(f, 'secret code textarea'));
  return [...new Set([...declared, ...others.map(({ k }) => k)])];
}

const hasTones = (f: AnyField): boolean =>
  f.t === 'select' && typeof f.opts !== 'function' && xOpts(f).some(([, , tone]) => tone);

/** The field that says how a record stands: its status, or else the first column whose values have tones. */
export function stateOf(type: string): AnyField | undefined {
  const { status, F, cols } = ENT[type]!;
  return status ? F[status.k] : cols.map(({ k }) => F[k]).find((f) => f && hasTones(f));
}

/** The columns that the list shows, in order. */
export function xCols({ type, cols }: ListState): ListColumn[] {
  const own = ENT[type]!.cols.filter((column) => !column.hide).map(({ k }) => k);
  if (cols?.length) return cols.map((k) => xColDef(type, k));
  const columns = own.map((k) => xColDef(type, k));
  if (columns.some(({ state }) => state)) return columns;
  const state = columns.find(({ k }) => k === ENT[type]!.status?.k) ?? columns.find(({ f }) => f && hasTones(f));
  if (state) state.state = true;
  return columns;
}

/** The fields that the list can be filtered by. */
export function xFilterable(type: string): AnyField[] {
  const { filters, fields, F } = ENT[type]!;
  if (filters) return filters.flatMap((k) => F[k] ?? []);
  return fields.filter(
    (f) => isOneOf(f, 'select user biz ref bool tags users') || (f.f && isOneOf(f, 'money number pct date range')),
  );
}

/** The fields that its rows can be grouped by. */
export const xGroupable = (type: string): AnyField[] =>
  ENT[type]!.fields.filter((f) => f.grp !== false && isOneOf(f, 'select user biz ref bool'));

/** The view of that id which the type itself brings. */
export const xSysView = (type: string, id: string): View<Row> | undefined =>
  ENT[type]!.views.find((view) => view.id === id);

/** The sort that applies: the chosen one, or that of the view or the type. */
export const sortNow = ({ type, sort, view }: List): Sort | undefined =>
  sort ?? xSysView(type, view)?.sort ?? ENT[type]!.sort;
