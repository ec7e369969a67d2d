import { PH, type Project } from '#data';
import {
  $$,
  A,
  addDays,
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
  seg,
  stepTo,
  today0,
} from '#kit';
import { current } from '#record-types/projects/current.ts';
import { bizOf, openBoard } from '#record-types/projects/project.ts';
import { xRows } from '#records';
import { refresh } from '#shell';

const QUARTERS = ['I', 'II', 'III', 'IV'];

/**
 * The scales of the chart: how many days before and after today it shows, and the heads above them, of which the one
 * for today has the number 0.
 */
const SCALES = {
  m: {
    l: 'Месяцы',
    reach: 75,
    first: (n: number) => monthDay(today0(), n),
    name: (day: Date) => `${MONTHS_C[day.getMonth()]} ${day.getFullYear()}`,
  },
  w: {
    l: 'Недели',
    reach: 28,
    first: (n: number) => addDays(today0(), 7 * n - ((today0().getDay() + 6) % 7)),
    name: fmtD,
  },
  q: {
    l: 'Кварталы',
    reach: 270,
    first: (n: number) => monthDay(today0(), 3 * n - (today0().getMonth() % 3)),
    name: (day: Date) => `${QUARTERS[day.getMonth() / 3]} кв ${day.getFullYear()}`,
  },
};

let scale: keyof typeof SCALES = 'm';

/** The choice between them. */
export const scales = (): Markup =>
  seg(
    Object.entries(SCALES).map(([id, { l }]) => [id, l]),
    scale,
    'ganttScale',
    undefined,
    'Масштаб',
  );

const inReach = (day: number): number => clamp(day, -SCALES[scale].reach, SCALES[scale].reach);

const at = (day: number): string => `${(50 + (50 * day) / SCALES[scale].reach).toFixed(2)}%`;

/** Where something stands that lasts from one day to another, counted from today. */
const span = (from: number, to: number): Markup => html`--from:${at(from)};--to:${at(to)}`;

/** The periods in reach, each above its own days. */
function heads(): Markup[] {
  const { first, name } = SCALES[scale];
  return [-4, -3, -2, -1, 0, 1, 2, 3, 4].flatMap((n) => {
    const [from, to] = [first(n), first(n + 1)].map((day) => inReach(dDiff(day)!));
    // Only the year may go to the next line.
    const label = name(first(n)).replace(/ (?=\D)/, '\u00a0');
    return to > from ? [html`<span style="${span(from, to)}"><b>${label}</b></span>`] : [];
  });
}

function bar(r: Project, isNow: boolean): Markup {
  const { color } = bizOf(r);
  const began = dDiff(r.start) ?? 0;
  const end = dDiff(r.due) ?? began;
  // One that was entered after its deadline has only that.
  const start = Math.min(began, end);
  const [from, to] = [inReach(start), inReach(end)];
  const done = `${Math.round(r.prog)}%`;
  const due = fmtD(r.due);
  const tip = { tt: r.n, ttv: `${done} готово`, ttn: `срок ${due}`, ttc: color };
  const launch = html`<span class="launch"${data({ tt: 'Веха: запуск', ttv: due, ttc: 'var(--ink)' })}></span>`;
  return html`<button type="button" class="bar ${start < from && 'since'} ${end > to && 'beyond'}" tabindex="${isNow ? 0 : -1}"${isNow && html` aria-current="true"`} aria-label="${r.n}: с ${fmtD(r.start)} по ${due}, готово ${done}" style="${span(from, to)};--color:${color};--done:${done}"${data({ a: 'ganttOpen', id: r.id, ...tip })}>
    <span class="track"></span>${end === to && launch}<span class="done">${done}</span>
  </button>`;
}

/** All projects on one scale of days, today in its middle. */
export function ganttHTML(): Markup {
  const rows = xRows('project');
  if (!rows.length) return empty('kanban', 'Нет проектов', 'Здесь будет видно, когда какой проект идёт');
  const now = current() ?? rows[0];
  return html`<div class="gantt">
    <div>
      <b class="corner">Проект</b>
      <div class="days" aria-hidden="true">${heads()}<i class="today"></i></div>
      <ul>${rows.map(
        (r) =>
          html`<li>
            <div class="lead ${r.health}"><i role="img" aria-label="${labelOf(PH, r.health)}" title="${labelOf(PH, r.health)}"></i><span class="clamp" aria-hidden="true">${r.n}</span></div>
            <div>${bar(r, r === now)}</div>
          </li>`,
      )}</ul>
    </div>
  </div>`;
}

A.ganttScale = ({ dataset: { v } }) => {
  scale = v as typeof scale;
  refresh();
};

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
