import { $$ } from '../basics/dom.ts';
import { compareKeys } from '../format/order.ts';
import { html } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';
import { element } from '../markup/place.ts';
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

/** Sorts the rows of a plain table by the column whose head was clicked, until the screen is drawn again. */
A.sortTbl = (head) => {
  const table = head.closest('table');
  const body = table?.tBodies[0];
  if (!body) return;
  const dir = head.dataset.dir === 'asc' ? 'desc' : 'asc';
  for (const cell of $$('[data-dir]', head.parentElement!)) {
    delete cell.dataset.dir;
    cell.querySelector('.sorti')?.remove();
  }
  head.dataset.dir = dir;
  head.append(element(html`<span class="sorti">${ic(dir === 'asc' ? 'chevu' : 'chevd', 12)}</span>`));

  const column = (head as HTMLTableCellElement).cellIndex;
  const rows = [...body.rows].map((row) => ({ row, key: sortKey(row.cells[column]?.textContent ?? '') }));
  const sign = dir === 'asc' ? 1 : -1;
  rows.sort((a, b) => sign * compareKeys(a.key, b.key));
  body.append(...rows.map(({ row }) => row));
};
