import { $$ } from '../basics/dom.ts';
import { compareKeys } from '../format/compare.ts';
import { html } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';
import { arrange, element, keepUse } from '../markup/place.ts';
import { A } from './registry.ts';

const WORDS = [
  ['млрд', 1e9],
  ['млн', 1e6],
  ['тыс', 1e3],
] as const;

/** What a cell is sorted by: the number that it shows ("1,2 млн"), or its text. */
export function sortKey(shown: string): number | string {
  const text = shown.replace(/\s/g, '').replace('−', '-');
  const number = /^[-+]?[\d.,]/.test(text) && /-?\d+(?:[.,]\d+)?/.exec(text);
  if (!number) return text.toLowerCase();
  const factor = WORDS.find(([word]) => text.includes(word))?.[1] ?? 1;
  return Number(number[0].replace(',', '.')) * factor;
}

/** Sorts the rows of a plain table by the column whose head was clicked, for as long as the screen is shown. */
A.sortTbl = (head) => {
  const body = head.closest('table')?.tBodies[0];
  if (!body) return;
  const dir = head.dataset.dir === 'asc' ? 'desc' : 'asc';
  for (const cell of $$('[data-dir]', head.parentElement!)) {
    delete cell.dataset.dir;
    cell.querySelector('.sorti')?.remove();
  }
  keepUse(head);
  head.dataset.dir = dir;
  head.append(element(html`<span class="sorti" data-guest>${ic(dir === 'asc' ? 'chevu' : 'chevd', 12)}</span>`));

  const column = (head as HTMLTableCellElement).cellIndex;
  const sign = dir === 'asc' ? 1 : -1;
  arrange(body, (own) => {
    const rows = [...own.rows].map((row) => ({ row, key: sortKey(row.cells[column]?.textContent ?? '') }));
    rows.sort((a, b) => sign * compareKeys(a.key, b.key));
    own.append(...rows.map(({ row }) => row));
  });
};
