/*
 * Shows this month's absences as bars across a table of days, with a legend of the kinds above the
 * list of leave requests. Names and colours of bars and legend both come from `LV`, so they agree.
 */
import { type Away, LEAVES, LV } from '#data';
import { data, html, legend, type Markup, MONTHS, MONTHS_N, panel, today0 } from '#kit';
import { createButton, xView } from '#records';
import { type MonthLine, monthDays, monthTable } from './month-table.ts';

/** Who is away in the month of that day. */
function calendar(today: Date): Markup {
  // Both ends count: 5 to 8 puts one bar in the cell of day 5 with `--days:4`, and the other cells
  // stay empty. A single day shows one number in place of a range.
  const line = ([who, from, to, type]: Away): MonthLine => {
    const [kind, color] = LV[type];
    const span = `${from === to ? from : `${from}–${to}`} ${MONTHS[today.getMonth()]}`;
    const tip = data({ tt: who, ttn: kind, ttv: span, ttc: color });
    // It begins in the cell of the first day and reaches over the others.
    const bar = html`<i role="img" aria-label="${kind}, ${span}" style="--days:${to - from + 1};background:${color}"${tip}></i>`;
    return { who, days: monthDays().map((day) => day === from && bar) };
  };
  return monthTable('away', LEAVES(today).map(line));
}

export function absences(): Markup {
  const today = today0();
  const kinds = Object.values(LV).map(([n, c]) => ({ n, c }));
  return html`
    ${panel(`${MONTHS_N[today.getMonth()]} ${today.getFullYear()}`, calendar(today), {
      acts: createButton('leave', 'Оформить отпуск', { cls: 'pri sm' }),
      foot: legend(kinds),
    })}
    ${xView('leave', { title: 'Заявки на отсутствие' })}`;
}
