import { eachUser, store } from '#kit';
import type { Sort } from '../descriptor/descriptor.ts';
import { ENT } from '../descriptor/registry.ts';
import { XS } from '../engine/state.ts';
import { MODES, type Mode } from './options.ts';
import { type List, newList } from './pipeline/list.ts';

export const PAGE_SIZES = [10, 25, 50, 100];

/** How the list of a record type stands now in its panels, which share it. */
export interface ListState extends List {
  page: number;
  /** Rows on a page. */
  ps: number;
  /** The id of the record that was ticked last. */
  anchor: string | null;
  /** The columns in order; null leaves them to the type. */
  cols: string[] | null;
  dens: 'comfort' | 'compact';
  /** The values of folded groups. */
  collapsed: Set<string>;
  mode: Mode | '';
  /** The height at which it waits for data that are being loaded. */
  waiting?: number;
}

/** What is kept of it between runs. */
type Settings = Pick<ListState, 'ps' | 'cols' | 'dens' | 'grp' | 'sort' | 'mode'>;

const isField = (type: string, k: unknown): boolean => !!ENT[type]?.F[String(k)];
const isColumn = (type: string, k: unknown): boolean =>
  isField(type, k) || !!ENT[type]?.cols.some((column) => column.k === k);

/** A stored order, unless the type no longer has its column. */
export const storedSort = (type: string, sort: Partial<Sort> | null | undefined): Sort | null =>
  sort?.k && isColumn(type, sort.k) ? { k: sort.k, dir: sort.dir === 'desc' ? 'desc' : 'asc' } : null;

/** A stored grouping, unless the type no longer has its field. */
export const storedGroup = (type: string, k: unknown): string | undefined =>
  k === '' || isField(type, k) ? String(k) : undefined;

/** The settings as they were stored. What is missing or no longer has a meaning is as the type begins. */
function settings(type: string): Settings {
  const stored: Partial<Settings> | null = store.get(`lv.${type}`, {});
  const { ps, cols, dens, grp, sort, mode } = stored ?? {};
  return {
    ps: PAGE_SIZES.find((size) => size === ps) ?? 25,
    cols: Array.isArray(cols) ? cols.filter((k) => isColumn(type, k)) : null,
    dens: dens === 'compact' ? dens : 'comfort',
    grp: storedGroup(type, grp) ?? ENT[type]?.grpDef ?? '',
    sort: storedSort(type, sort),
    mode: MODES.find((name) => name === mode) ?? '',
  };
}

const states = new Map<string, ListState>();

/** The state of a type's list in its panels. */
export function xl(type: string): ListState {
  let state = states.get(type);
  if (!state) {
    state = { ...newList(type), page: 0, anchor: null, collapsed: new Set(), ...settings(type) };
    states.set(type, state);
  }
  return state;
}

// The settings that are kept stay as they are.
eachUser(() => {
  states.clear();
  XS.order = {};
});

/** Keeps the settings of a type's list for the next run. */
export function xlSave(type: string): void {
  const { ps, cols, dens, grp, sort, mode } = xl(type);
  store.set(`lv.${type}`, { ps, cols, dens, grp, sort, mode });
}
