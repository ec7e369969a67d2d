/*
 * Draws a list's search field and keeps what is typed there in the list's state.
 */
import { findHTML, inSentence, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xlRows } from '../pipeline/rows.ts';
import { listAction, xvRefreshFirst } from '../refresh.ts';
import { xl } from '../state.ts';
import { xDirty } from './chips.ts';

export function searchHTML(type: string): Markup {
  const { searchPh, many } = ENT[type]!;
  const list = xl(type);
  const found = xDirty(type) ? xlRows(list).length : undefined;
  return findHTML(list.q, searchPh ?? `Поиск: ${inSentence(many)}`, { in: 'xlQ', t: type }, undefined, found);
}

listAction(
  'xlQ',
  (list, field) => {
    list.q = (field as HTMLInputElement).value;
    // The page was counted in the former result; in the new one the list starts from its first
    // page again.
    list.page = 0;
  },
  undefined,
  xvRefreshFirst,
);
