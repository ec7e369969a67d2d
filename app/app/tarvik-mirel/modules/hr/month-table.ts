import { av, html, type Markup, monthDay, named, type Piece, today0 } from '#kit';

/** A person with what stands in the cells of the days, and in those of the totals. */
export interface MonthLine {
  who: string;
  sub?: string;
  days: readonly Piece[];
  totals?: readonly Piece[];
}

/** The numbers of the days of this month. */
export const monthDays = (): number[] => Array.from({ length: monthDay(today0(), 1, 0).getDate() }, (_, i) => i + 1);

/** People by the days of this month. Weekends and today stand out, and today is in sight at first. */
export function monthTable(cls: string, lines: readonly MonthLine[], totals: readonly string[] = []): Markup {
  const today = today0();
  const dates = monthDays().map((day) => monthDay(today, 0, day));
  const looks = dates.map((date) => (date.getTime() === today.getTime() ? 'today' : date.getDay() % 6 ? '' : 'off'));
  const head = (date: Date, i: number) =>
    html`<th class="${looks[i]}"${looks[i] === 'today' && html` aria-current="date"`}>${date.getDate()}<small>${date.toLocaleDateString('ru', { weekday: 'short' })}</small></th>`;
  const row = ({ who, sub, days, totals = [] }: MonthLine) => html`<tr focusgroup="toolbar inline">
    <td>${named(av(who, 24), who, sub)}</td>
    ${days.map((day, i) => html`<td class="${looks[i]}">${day}</td>`)}
    ${totals.map((total) => html`<td class="num">${total}</td>`)}
  </tr>`;
  return html`<div class="tw"><table class="tbl dense pinned sheet monthly ${cls}">
    <thead><tr><th>Сотрудник</th>${dates.map(head)}${totals.map((total) => html`<th class="num">${total}</th>`)}</tr></thead>
    <tbody>${lines.map(row)}</tbody>
  </table></div>`;
}
