import { type Away, LEAVES, LV } from '#data';
import { av, data, html, legend, type Markup, MONTHS, MONTHS_N, monthDay, named, panel, today0 } from '#kit';
import { createButton, xView } from '#records';

/** Who is away in the month of that day. */
function calendar(today: Date): Markup {
  const days = Array.from({ length: monthDay(today, 1, 0).getDate() }, (_, i) => i + 1);
  const weekend = (day: number) => monthDay(today, 0, day).getDay() % 6 === 0 && 'off';
  const head = (day: number) =>
    html`<th class="${weekend(day)}"${day === today.getDate() && html` aria-current="date"`}>${day}</th>`;
  const row = ([who, from, to, type]: Away) => {
    const [kind, color] = LV[type];
    const span = `${from === to ? from : `${from}–${to}`} ${MONTHS[today.getMonth()]}`;
    const tip = data({ tt: who, ttn: kind, ttv: span, ttc: color });
    // It begins in the cell of the first day and reaches over the others.
    const bar = html`<i role="img" aria-label="${kind}, ${span}" style="--days:${to - from + 1};background:${color}"${tip}></i>`;
    const cell = (day: number) => html`<td class="${weekend(day)}">${day === from && bar}</td>`;
    return html`<tr><td>${named(av(who, 24), who)}</td>${days.map(cell)}</tr>`;
  };
  return html`<div class="tw"><table class="tbl dense pinned away">
    <thead><tr><th>Сотрудник</th>${days.map(head)}</tr></thead>
    <tbody>${LEAVES(today).map(row)}</tbody>
  </table></div>`;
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
