/*
 * Holds the documentation page against the norms in `TAX`, so that neither can change without the
 * other. The Markdown is imported as raw text, cut into chapters and tables, and turned into
 * objects of the same shape as the ones in the code.
 */
import { expect, test } from 'vitest';
import { TAX } from '#data';
import page from '../../docs/norms-and-sources.md?raw';

/** The tables of a chapter, as rows of cells. */
const tables = (chapter: string) =>
  page
    .split('\n## ')
    .find((text) => text.startsWith(chapter))!
    .trim()
    .split('\n\n')
    .filter((text) => text[0] === '|')
    .map((text) =>
      text.split('\n').map((line) =>
        line
          .slice(1, -1)
          .split('|')
          .map((cell) => cell.trim()),
      ),
    );

const number = (cell: string) => Number(cell.replace(/ |\(draft\)/g, ''));

/** The norms by year, as the page has them. */
function norms([[, , ...heads], , ...rows]: string[][]) {
  // The first two heads and the last one aren't years, so `cells[i]` lines up with year `i`. An
  // empty cell leaves the key out, while "none yet" becomes `null`; `pending` appears only in a
  // year that has drafts.
  const years = heads.slice(0, -1).map((year, i) => {
    const own = rows.map(([key, , ...cells]) => [key.slice(1, -1), cells[i]]).filter(([, cell]) => cell);
    const pending = own.filter(([, cell]) => cell.endsWith('(draft)')).map(([key]) => key);
    const values = own.map(([key, cell]) => [key, cell === 'none yet' ? null : number(cell)]);
    return [year, { ...Object.fromEntries(values), ...(pending.length && { pending }) }];
  });
  return Object.fromEntries(years);
}

test('docs/norms-and-sources.md has the norms that the application counts with, and their sources', () => {
  const [russia, scale, digital] = tables('Russia');
  const russian = norms(russia);
  // The income tax scale has a table of its own and is put in before comparing; its open upper
  // limit is `Infinity`.
  russian[2026].ndfl = scale
    .slice(2)
    .map(([limit, rate]) => [limit === 'any' ? Infinity : number(limit), number(rate)]);
  expect(russian).toEqual(TAX.RU);
  expect(digital.slice(2).map(([from, revenue]) => [from, number(revenue)])).toEqual(TAX.RU_DR);
  const [kazakhstan] = tables('Kazakhstan');
  expect(norms(kazakhstan)).toEqual(TAX.KZ);

  expect(Object.fromEntries([...page.matchAll(/^- `(.+)`: <(.+)>$/gm)].map(([, key, to]) => [key, to]))).toEqual(
    TAX.SRC,
  );
  // The last column names sources in backticks, and each of those keys must exist.
  const named = [...russia, ...kazakhstan].flatMap((row) => row.at(-1)!.match(/(?<=`)[a-z]+\.\w+/g) ?? []);
  expect(named.filter((key) => !TAX.SRC[key])).toEqual([]);
  expect(page).toContain(`checked on **${TAX.CHECKED}**`);
});
