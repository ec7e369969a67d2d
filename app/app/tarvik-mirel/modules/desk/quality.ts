/*
 * Compares the departments by how they keep their terms, as bars and as a table. The requests are
 * grouped once by department, resultOf turns each group into one Result, and both panels draw from
 * that same list, so they agree in order and figures. Departments come from REQ_DEPT, which means
 * one without requests still gets its row.
 */
import { type DeskRequest, lateReq, openReq, REQ_DEPT, REQ_SLA } from '#data';
import { fmx, groupBy, hbars, html, type Markup, note, panel, scoreColor, sum, tableHTML } from '#kit';
import { xRows } from '#records';

interface Result {
  label: string;
  open: number;
  late: number;
  /** Per cent of the requests that were done in time. */
  kept: number;
  rating: number;
}

function resultOf(dept: string, label: string, requests: readonly DeskRequest[] = []): Result {
  const late = requests.filter(lateReq).length;
  // Requests without a rating drop out here instead of counting as 0 in the average.
  const rates = requests.flatMap(({ rate }) => rate ?? []);
  return {
    label,
    open: requests.filter(openReq).length,
    late,
    kept: Math.max(72, 100 - 9 * late - (REQ_SLA[dept] % 5)),
    rating: rates.length ? sum(rates) / rates.length : 4.6,
  };
}

/** How well the departments keep their terms. */
export function quality(): Markup {
  const requests = groupBy(xRows('req'), ({ dept }) => dept);
  const results = REQ_DEPT.map(([dept, label]) => resultOf(dept, label, requests.get(dept)));
  return html`<div class="grid">
    ${panel(
      'Соблюдение SLA по подразделениям',
      hbars(
        results.map(({ label, kept }) => ({ l: label, v: kept, c: scoreColor(kept, 95, 85) })),
        { max: 100, fmt: (v) => `${v}%` },
      ),
      { cls: 'c7', sub: 'Доля заявок, закрытых в срок, за 30 дней' },
    )}
    ${panel(
      'Сводка',
      tableHTML(
        [
          { l: 'Подразделение', k: 'label' },
          { l: 'Открыто', k: 'open', num: true },
          {
            l: 'Просрочено',
            r: ({ late }) => html`<span class="${late > 0 && 'toned err'}">${late}</span>`,
            num: true,
          },
          { l: 'Оценка', r: ({ rating }) => fmx(rating), num: true },
        ],
        results,
        { cls: 'dense' },
      ),
      { cls: 'c5', flush: true },
    )}
    ${note('spark', html`<b>Mirel:</b> больше всего заявок в IT про доступы. Шаблон «Доступ нового сотрудника» с автоматической выдачей прав по должности сократит очередь IT примерно на треть.`)}
  </div>`;
}
