import { PH, type Project } from '#data';
import {
  $$,
  A,
  clamp,
  data,
  dDiff,
  empty,
  fmtD,
  html,
  labelOf,
  type Markup,
  MONTHS_C,
  monthDay,
  stepTo,
  today0,
} from '#kit';
import { bizOf, openBoard } from '#record-types/projects/project.ts';
import { xRows } from '#records';

/** So many days before and after today are shown. */
const REACH = 75;

const inReach = (day: number): number => clamp(day, -REACH, REACH);

/** Where something stands that lasts from one day to another, counted from today. */
const span = (from: number, to: number): Markup =>
  html`left:${share(from + REACH, 2 * REACH)}%;width:${share(to - from, 2 * REACH)}%`;

const share = (part: number, whole: number): string => ((part / whole) * 100).toFixed(2);

/** The months in reach, each above its own days. */
const months = (): Markup[] =>
  [-3, -2, -1, 0, 1, 2, 3].flatMap((n) => {
    const first = monthDay(today0(), n);
    const [from, to] = [first, monthDay(first, 1)].map((date) => inReach(dDiff(date)!));
    const name = html`<b>${MONTHS_C[first.getMonth()]} ${first.getFullYear()}</b>`;
    return to > from ? [html`<span style="${span(from, to)}">${name}</span>`] : [];
  });

function bar(r: Project, isStop: boolean): Markup {
  const { color } = bizOf(r);
  const start = dDiff(r.start) ?? 0;
  const end = Math.max(start, dDiff(r.due) ?? start);
  const [from, to] = [inReach(start), inReach(end)];
  const done = `${Math.round(r.prog)}%`;
  const due = fmtD(r.due);
  // Beyond the last days in reach, its mark would reach out of the chart.
  const launch = share(Math.max(0, to - REACH + 2), to - from || 1);
  const tip = { tt: r.n, ttv: `${done} готово`, ttn: `срок ${due}`, ttc: color };
  return html`<button type="button" class="bar ${start < from && 'since'} ${end > to && 'beyond'}" tabindex="${isStop ? 0 : -1}" aria-label="${r.n}: с ${fmtD(r.start)} по ${due}, готово ${done}" style="${span(from, to)};--color:${color};--done:${done}"${data({ a: 'ganttOpen', id: r.id, ...tip })}>
    <span class="track"></span><span class="launch" style="right:${launch}%"${data({ tt: 'Веха: запуск', ttv: due, ttc: 'var(--ink)' })}></span><span class="done">${done}</span>
  </button>`;
}

/** All projects on one scale of days, today in its middle. */
export function ganttHTML(): Markup {
  const rows = xRows('project');
  if (!rows.length) return empty('kanban', 'Нет проектов', 'Здесь будет видно, когда какой проект идёт');
  return html`<div class="gantt">
    <div>
      <b class="corner">Проект</b>
      <div class="days" aria-hidden="true">${months()}<i class="today"></i></div>
      <ul>${rows.map(
        (r, i) =>
          html`<li>
            <div class="lead ${r.health}"><i role="img" aria-label="${labelOf(PH, r.health)}" title="${labelOf(PH, r.health)}"></i><span class="clamp" aria-hidden="true">${r.n}</span></div>
            <div>${bar(r, !i)}</div>
          </li>`,
      )}</ul>
    </div>
  </div>`;
}

A.ganttOpen = ({ dataset: { id = '' } }) => openBoard({ id });

document.addEventListener('keydown', (event) => {
  const now = (event.target as Element).closest<HTMLElement>('.gantt [tabindex]');
  if (!now || event.ctrlKey || event.altKey || event.metaKey) return;
  const next = stepTo($$('[tabindex]', now.closest('.gantt')!), event.key, ['ArrowUp', 'ArrowDown']);
  if (!next) return;
  event.preventDefault();
  now.tabIndex = -1;
  next.tabIndex = 0;
  next.focus();
});
