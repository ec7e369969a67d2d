/*
 * Builds the markup of a counting sheet: its head with the search field and progress, and its
 * table with a line for each item. The sheet element passes in whether the count is open to
 * typing, which decides between input fields and plain text.
 */
import type { CountedItem, StockCount } from '#data';
import { fmx, html, type Markup, nameHTML, signed } from '#kit';
import { type Body, xGet } from '#records';
import { runs } from '#records/list/body/runs.ts';
import { difference, progress } from './differences.ts';

/** How much there is by the books: now or, once the item is counted, at that moment. */
const booked = ({ sku, exp }: CountedItem): number => exp ?? xGet('sku', sku)?.qty ?? 0;

/**
 * Only undefined gives an empty text, so an item that was counted as 0 differs from one that
 * nobody has counted.
 */
export const shown = ({ fact }: CountedItem): string => (fact === undefined ? '' : fmx(fact, 2));

function differenceHTML(item: CountedItem): Markup {
  // With 10 in the books and 7 found, more is -3 and shows as a minus and 3. An uncounted item has
  // neither fact nor exp, which makes 0 and so a dash.
  const more = difference(item);
  return more ? signed(more, `${more > 0 ? '+' : '−'}${fmx(Math.abs(more), 2)}`) : html`—`;
}

export function linesOf({ items, st }: StockCount, isOpen: boolean): Body<CountedItem> {
  // Gives 0 for what differs and 1 for the rest. The sort is stable and works on a copy:
  // differences of 0, -2, 0, 3 are shown as -2, 3, 0, 0, while the record keeps its own order.
  const isSame = (item: CountedItem) => Number(!difference(item));
  return {
    // Once the counting is over, what differs comes first.
    items: st === 'count' ? items : items.toSorted((a, b) => isSame(a) - isSame(b)),
    frame: html`<table class="tbl">
      <thead><tr><th>Товар</th><th class="num">Учёт</th><th class="num">Факт</th><th class="num">Разница</th></tr></thead>
      ${runs(0, items.length, 25, 'tbody')}
    </table>`,
    item(item) {
      const name = xGet('sku', item.sku)?.n ?? item.sku;
      const field = html`<input class="inp num" value="${shown(item)}" aria-label="Факт: ${name}" inputmode="decimal" autocomplete="off">`;
      return html`<tr data-id="${item.sku}">
        <td>${nameHTML(name, item.sku)}</td>
        <td class="num">${fmx(booked(item), 2)}</td>
        <td class="num">${isOpen ? field : shown(item) || '—'}</td>
        <td class="num">${differenceHTML(item)}</td>
      </tr>`;
    },
  };
}

export const headOf = (r: StockCount, isOpen: boolean): Markup =>
  html`<header class="row">
    ${isOpen && html`<input class="inp" type="search" aria-label="Найти товар" placeholder="Штрихкод, артикул или название" autocomplete="off">`}
    <span class="muted">${progress(r)}</span>
  </header>`;
