import { PH, type Project } from '#data';
import {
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
  today0,
} from '#kit';
import { currentProject } from '#record-types/projects/current.ts';
import { bizOf, openBoard } from '#record-types/projects/project.ts';
import { xRows } from '#records';
import { refresh } from '#shell';
import { type GanttFrame, ganttFrame, span } from './gantt-frame.ts';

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

/** Where a day stands, counted from today, which is in the middle. */
const at = (day: number): number => 50 + (50 * day) / SCALES[scale].reach;

/** The periods in reach, each above its own days. */
function heads(): GanttFrame['heads'] {
  const { first, name } = SCALES[scale];
  return [-4, -3, -2, -1, 0, 1, 2, 3, 4].flatMap((n) => {
    const [from, to] = [first(n), first(n + 1)].map((day) => inReach(dDiff(day)!));
    // Only the year may go to the next line.
    const l = name(first(n)).replace(/ (?=\D)/, '\u00a0');
    return to > from ? [{ from: at(from), to: at(to), l }] : [];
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
  return html`<button type="button" class="bar ${start < from && 'since'} ${end > to && 'beyond'}" tabindex="${isNow ? 0 : -1}"${isNow && html` aria-current="true"`} aria-label="${r.n}: с ${fmtD(r.start)} по ${due}, готово ${done}" style="${span(at(from), at(to))};--color:${color};--done:${done}"${data({ a: 'ganttOpen', id: r.id, ...tip })}>
    <span class="track"></span>${end === to && launch}<span class="done">${done}</span>
  </button>`;
}

/** All projects on one scale of days, today in its middle. */
export function ganttHTML(): Markup {
  const rows = xRows('project');
  if (!rows.length) return empty('kanban', 'Нет проектов', 'Здесь будет видно, когда какой проект идёт');
  const now = currentProject() ?? rows[0];
  return ganttFrame({
    corner: 'Проект',
    heads: heads(),
    today: 50,
    rows: rows.map((r) => ({
      cls: r.health,
      lead: html`<i role="img" aria-label="${labelOf(PH, r.health)}" title="${labelOf(PH, r.health)}"></i><span class="clamp" aria-hidden="true">${r.n}</span>`,
      bars: bar(r, r === now),
    })),
  });
}

A.ganttScale = ({ dataset: { v } }) => {
  scale = v as typeof scale;
  refresh();
};

A.ganttOpen = ({ dataset: { id = '' } }) => openBoard({ id });
