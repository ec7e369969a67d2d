import { today0 } from '../format/days.ts';
import { html, type Markup, type Piece } from './html.ts';

/** A line of a table by days: its name, and what stands in the cells of the days and of the totals. */
export interface DayLine {
  name: Piece;
  days: readonly Piece[];
  totals?: readonly Piece[];
}

/**
 * A column for each day, and a line for each of what `what` names: people, rooms. Weekends and today stand out, and today
 * is in sight at first. The arrows lead from cell to cell. `foot` stays in sight below the lines.
 */
export function dayTable(
  cls: string,
  what: string,
  dates: readonly Date[],
  lines: readonly DayLine[],
  { totals = [], foot }: { totals?: readonly string[]; foot?: DayLine } = {},
): Markup {
  const today = today0().getTime();
  const looks = dates.map((date) => (date.getTime() === today ? 'today' : date.getDay() % 6 ? '' : 'off'));
  const head = (date: Date, i: number) =>
    html`<th class="${looks[i]}"${looks[i] === 'today' && html` aria-current="date"`}>${date.getDate()}<small>${date.toLocaleDateString('ru', { weekday: 'short' })}</small></th>`;
  const row = ({ name, days, totals = [] }: DayLine) => html`<tr focusgroup="toolbar inline">
    <td>${name}</td>
    ${days.map((day, i) => html`<td class="${looks[i]}">${day}</td>`)}
    ${totals.map((total) => html`<td class="num">${total}</td>`)}
  </tr>`;
  return html`<div class="tw"><table class="tbl pinned sheet by-days ${cls}">
    <thead><tr><th>${what}</th>${dates.map(head)}${totals.map((total) => html`<th class="num">${total}</th>`)}</tr></thead>
    <tbody>${lines.map(row)}</tbody>
    ${foot && html`<tfoot>${row(foot)}</tfoot>`}
  </table></div>`;
}
