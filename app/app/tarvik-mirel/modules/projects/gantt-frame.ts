import { $$, html, type Markup, type Piece, stepTo } from '#kit';

/** A chart of what lasts how long: a line for each thing, below a scale of time. All places are percentages of the scale. */
export interface GanttFrame {
  cls?: string;
  /** What the lines are: "Проект". */
  corner: string;
  /** The periods of the scale. */
  heads: readonly { from: number; to: number; l: Piece }[];
  today: number;
  rows: readonly { lead: Piece; cls?: string; bars: Piece }[];
}

/** Where something stands on the scale. */
export const span = (from: number, to: number): Markup => html`--from:${from.toFixed(2)}%;--to:${to.toFixed(2)}%`;

/** Its bars bear a `tabindex`: 0 for the one at which Tab stops, -1 for those to which the arrows lead from there. */
export const ganttFrame = ({ cls, corner, heads, today, rows }: GanttFrame): Markup => html`<div class="gantt ${cls}">
  <div>
    <b class="corner">${corner}</b>
    <div class="days" aria-hidden="true">${heads.map(
      ({ from, to, l }) => html`<span style="${span(from, to)}"><b>${l}</b></span>`,
    )}<i class="today" style="left:${today.toFixed(2)}%"></i></div>
    <ul>${rows.map(({ lead, cls, bars }) => html`<li><div class="lead ${cls}">${lead}</div><div>${bars}</div></li>`)}</ul>
  </div>
</div>`;

document.addEventListener('keydown', (event) => {
  const now = (event.target as Element).closest<HTMLElement>('.gantt [tabindex]');
  if (!now || event.ctrlKey || event.altKey || event.metaKey) return;
  const chart = now.closest('.gantt')!;
  const line = $$('[tabindex]', now.parentElement!);
  const place = `[tabindex]:nth-child(${line.indexOf(now) + 1})`;
  const next =
    stepTo($$(place, chart), event.key, ['ArrowUp', 'ArrowDown']) ??
    // Where each line has only one, these keys scroll the chart.
    (line[1] && stepTo(line, event.key, ['ArrowLeft', 'ArrowRight']));
  if (!next) return;
  event.preventDefault();
  now.tabIndex = -1;
  next.tabIndex = 0;
  next.focus();
});
