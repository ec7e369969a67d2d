import type { Sort } from '../../descriptor/descriptor.ts';
import type { ListOptions } from '../options.ts';
import type { Criterion } from './criteria.ts';

/** A list of a type's records: what someone looks for in it, and has ticked there. Each place that shows one has its own. */
export interface List {
  readonly type: string;
  /** What the screen asked for that showed it last. */
  options?: ListOptions;
  /** The search, as typed. */
  q: string;
  /** What is filtered by, by field, in the order in which it was set. */
  fl: Record<string, Criterion>;
  /** The chosen sort; null leaves it to the view and the type. */
  sort: Sort | null;
  /** "all", or the id of a view. */
  view: string;
  /** The field that the rows are grouped by, or an empty text. */
  grp: string;
  /** Ids of the selected records. */
  sel: Set<string>;
}

/** A list of all records of a type, for a place of its own. */
export const newList = (type: string): List => ({
  type,
  q: '',
  fl: {},
  sort: null,
  view: 'all',
  grp: '',
  sel: new Set(),
});
