import { findHTML, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { listAction, xvRefreshFirst } from '../refresh.ts';
import { xl } from '../state.ts';

export function searchHTML(type: string): Markup {
  const { searchPh, many } = ENT[type]!;
  return findHTML(xl(type).q, searchPh ?? `Поиск: ${many.toLowerCase()}`, { in: 'xlQ', t: type });
}

listAction(
  'xlQ',
  (list, field) => {
    list.q = (field as HTMLInputElement).value;
    list.page = 0;
  },
  undefined,
  xvRefreshFirst,
);
