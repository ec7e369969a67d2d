import { MKT } from '#data';
import { $, $$, fcomp, fnum, html, type Markup, panel, pill, S, write } from '#kit';
import { LIVE_HOOKS, pxHTML } from '#shell';

const DEPTH = 8;

/** How far sellers and buyers are apart from the price, at least. */
const step = (): number => MKT[S.sym].px * 0.00012;

const spread = (): string => `спред ${fnum(2 * step(), MKT[S.sym].dec)}`;

/** The lines of the book from the highest price to the lowest: those who sell, and then those who buy. */
function offers(): { cells: string[]; share: string }[] {
  const { px, dec } = MKT[S.sym];
  const all = Array.from({ length: 2 * DEPTH }, (_, i) => {
    const level = i < DEPTH ? DEPTH - i : DEPTH - i - 1;
    return { price: px + step() * level * (1 + Math.random() * 0.3), size: Math.random() * 3 + 0.1 };
  }).sort((a, b) => b.price - a.price);
  const most = Math.max(...all.map(({ size }) => size));
  return all.map(({ price, size }) => ({
    cells: [fnum(price, dec), fnum(size, 3), fcomp(price * size)],
    share: `${Math.round((size / most) * 100)}%`,
  }));
}

/** What others offer to buy and to sell, and at which prices. */
export function obHTML(): Markup {
  const lines = offers().map(
    ({ cells, share }) => html`<tr style="--share:${share}">${cells.map((cell) => html`<td>${cell}</td>`)}</tr>`,
  );
  const table = html`<div class="book"><table>
    <thead><tr><th>Цена</th><th>Объём</th><th>Сумма, $</th></tr></thead>
    <tbody class="px-down">${lines.slice(0, DEPTH)}</tbody>
    <tbody><tr><td>${pxHTML(S.sym)}</td><td colspan="2" class="spread">${spread()}</td></tr></tbody>
    <tbody class="px-up">${lines.slice(DEPTH)}</tbody>
  </table></div>`;
  return panel('Стакан', table, { cls: 'depth', acts: pill('Онлайн', 'ok', 'live') });
}

LIVE_HOOKS.push(() => {
  const book = $('.book');
  if (!book) return;
  const now = offers();
  $$('tr[style]', book).forEach((line, i) => {
    line.style.setProperty('--share', now[i].share);
    for (const [j, text] of now[i].cells.entries()) write(line.children[j], text);
  });
  write($('.spread', book)!, spread());
});
