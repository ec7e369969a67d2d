import { store } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { replaceName } from '../../engine/names.ts';
import { type Renaming, rename } from '../../engine/rename.ts';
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

/** Filters by a person or a record go on finding the same under the new name. Says whether any has changed. */
function renameFilters(type: string, { fl }: Pick<ListState, 'fl'>, renaming: Renaming): boolean {
  const chosen: Row = Object.fromEntries(Object.entries(fl).map(([k, c]) => [k, 'in' in c ? c.in : undefined]));
  if (!rename(type, chosen, renaming)) return false;
  for (const k in chosen) if (chosen[k]) fl[k] = { in: chosen[k] as string[] };
  return true;
}

replaceName.wrap((inner) => (renaming) => {
  for (const type in ENT) {
    renameFilters(type, xl(type), renaming);
    const views = xUViews(type);
    if (views.filter((view) => renameFilters(type, view, renaming)).length) xUViewsSet(type, views);
  }
  return inner(renaming);
});
