import { store } from '#kit';
import { isCriterion } from '../pipeline/criteria.ts';
import { type ListState, storedGroup, storedSort, xl } from '../state.ts';

/** What a person kept under a name: a search with its filters, order and grouping. */
export interface SavedView extends Pick<ListState, 'q' | 'fl' | 'sort' | 'grp'> {
  id: string;
  name: string;
}

/** The saved views of a type, oldest first. */
export function xUViews(type: string): SavedView[] {
  const stored: SavedView[] = store.get(`views.${type}`, []);
  if (!Array.isArray(stored)) return [];
  return stored
    .filter((view) => view?.id && view.name)
    .map(({ id, name, q, fl, sort, grp }) => ({
      id,
      name,
      q: String(q ?? ''),
      fl: Object.fromEntries(Object.entries(fl ?? {}).filter(([, criterion]) => isCriterion(criterion))),
      sort: storedSort(type, sort),
      grp: storedGroup(type, grp) ?? '',
    }));
}

export const xUViewsSet = (type: string, views: readonly SavedView[]): void => store.set(`views.${type}`, views);

/** What a saved view keeps of a list as it stands. */
export const content = ({ q, fl, sort, grp }: ListState | SavedView) => structuredClone({ q, fl, sort, grp });

/** Whether the list no longer stands as the view was saved. */
export const xUvChanged = (type: string, view: SavedView): boolean =>
  JSON.stringify(content(xl(type))) !== JSON.stringify(content(view));
