import { store } from '#kit';
import type { Sort } from '../descriptor/descriptor.ts';
import { ENT } from '../descriptor/registry.ts';
import type { Criterion } from './pipeline/criteria.ts';

export const MODES = ['table', 'cards', 'board'] as const;
export type Mode = (typeof MODES)[number];

export const PAGE_SIZES = [10, 25, 50, 100];

/** How the list of a record type stands now. All panels of the type share it. */
export interface ListState {
  /** The search, as typed. */
  q: string;
  /** What is filtered by, by field, in the order in which it was set. */
  fl: Record<string, Criterion>;
  /** The chosen sort; null leaves it to the view and the type. */
  sort: Sort | null;
  page: number;
  /** Rows on a page. */
  ps: number;
  /** "all", or the id of a view. */
  view: string;
  /** Ids of the selected records, and the one that was ticked last. */
  sel: Set<string>;
  anchor: string | null;
  /** The columns in order; null leaves them to the type. */
  cols: string[] | null;
  dens: 'comfort' | 'compact';
  /** The field that the rows are grouped by, or an empty text. */
  grp: string;
  /** The values of folded groups. */
  collapsed: Set<string>;
  mode: Mode | '';
  /** The height at which it waits for data that are being loaded. */
  waiting?: number;
}

/** What is kept of it between runs. */
type Settings = Pick<ListState, 'ps' | 'cols' | 'dens' | 'grp' | 'sort' | 'mode'>;

const states = new Map<string, ListState>();

/** Settings as they were stored, without what no longer has a meaning. */
function settings(type: string): Partial<Settings> {
  const d = ENT[type];
  const stored: Partial<Settings> | null = store.get(`lv.${type}`, {});
  const { ps, cols, dens, grp, sort, mode } = stored ?? {};
  const known = (key: unknown) => d?.F[String(key)] || d?.cols.some(({ k }) => k === key);
  return {
    ps: PAGE_SIZES.find((size) => size === ps),
    cols: Array.isArray(cols) ? cols.filter(known) : undefined,
    dens: dens === 'compact' ? dens : undefined,
    grp: grp === '' || known(grp) ? grp : undefined,
    sort: sort && known(sort.k) ? { k: sort.k, dir: sort.dir === 'desc' ? 'desc' : 'asc' } : undefined,
    mode: MODES.find((name) => name === mode),
  };
}

/** The state of a type's list. */
export function xl(type: string): ListState {
  let state = states.get(type);
  if (!state) {
    const {
      ps = 25,
      cols = null,
      dens = 'comfort',
      grp = ENT[type]?.grpDef ?? '',
      sort = null,
      mode = '',
    } = settings(type);
    const fresh = {
      q: '',
      fl: {},
      page: 0,
      view: 'all',
      sel: new Set<string>(),
      anchor: null,
      collapsed: new Set<string>(),
    };
    state = { ...fresh, ps, cols, dens, grp, sort, mode };
    states.set(type, state);
  }
  return state;
}

/** Keeps the settings of a type's list for the next run. */
export function xlSave(type: string): void {
  const { ps, cols, dens, grp, sort, mode } = xl(type);
  store.set(`lv.${type}`, { ps, cols, dens, grp, sort, mode });
}
