import { A, afterFrame, findHTML, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { type RecordList, xvRefresh } from '../refresh.ts';
import { xl } from '../state.ts';

export function searchHTML(type: string): Markup {
  const { searchPh, many } = ENT[type]!;
  return findHTML(xl(type).q, searchPh ?? `Поиск: ${many.toLowerCase()}`, { in: 'xlQ', t: type });
}

/** What is found comes at once; how much that is, and all else around it, a frame later. */
A.xlQ = (field) => {
  const type = field.dataset.t!;
  Object.assign(xl(type), { q: (field as HTMLInputElement).value, page: 0 });
  field.closest<RecordList>('record-list')!.drawFound();
  afterFrame(() => xvRefresh(type));
};
