import type { Edge, StepKind, WorkflowStep } from '#data';
import { $, clamp, html, ibtn, ic, type Markup, monoTile, nameHTML, patch, S } from '#kit';
import { HEIGHT, MARGIN, ROW, WIDTH } from './places.ts';
import { canDraw, stepOf, theScheme } from './scheme.ts';

export const kindTile = ({ icon, color }: StepKind, size: number): Markup =>
  monoTile(ic(icon, Math.round(size / 2)), color, size, Math.round(size * 0.28));

/** What the last test run has made of a step. */
function markOf(id: string): 'runs' | 'done' | false {
  const { ran, runs } = theScheme();
  return ran.includes(id) && (runs && id === ran.at(-1) ? 'runs' : 'done');
}

export const titleOf = ({ title }: WorkflowStep): string => title.trim() || 'Без названия';

/** What leads to a step, for those who can't see the lines. */
const leadingTo = (id: string): string =>
  theScheme()
    .edges.filter(([, to]) => to === id)
    .map(([from, , answer]) => `«${titleOf(stepOf(from)!)}»${answer ? `, если «${answer}»` : ''}`)
    .join(' и ');

function stepHTML(step: WorkflowStep): Markup {
  const { id, sub, x, y } = step;
  const before = leadingTo(id);
  const mark = markOf(id);
  const on = id === S.wfSel;
  return html`<div class="step ${mark} ${on && 'picked'}" style="translate:${x}px ${y}px" role="button" tabindex="0" aria-pressed="${String(on)}" aria-keyshortcuts="F2 Delete"${before && html` aria-description="После ${before}"`} data-a="wfPick" data-id="${id}">${kindTile(step, 26)}${nameHTML(titleOf(step), sub)}<i>${mark === 'done' && '✓'}</i></div>`;
}

/** How far a line begins and ends from its steps: where their ports do. */
const PORT = 6;

/** The line from the bottom of a step to the top of the next, and the answer in its middle. */
function lineHTML([from, to, answer]: Edge): Markup {
  const [a, b] = [stepOf(from)!, stepOf(to)!];
  const [x1, y1, x2, y2] = [a.x + WIDTH / 2, a.y + HEIGHT + PORT, b.x + WIDTH / 2, b.y - PORT];
  const [x, y] = [(x1 + x2) / 2, (y1 + y2) / 2];
  return html`<svg><path d="M${x1} ${y1}C${x1} ${y} ${x2} ${y} ${x2} ${y2}"/></svg>${answer && html`<span style="translate:${x}px ${y}px">${answer}</span>`}`;
}

const edgeId = ([from, to]: Edge): string => `${from}-${to}`;

function edgeHTML(edge: Edge): Markup {
  const [from, to] = edge;
  const { ran } = theScheme();
  const mark = ran[ran.indexOf(to) - 1] === from && markOf(to);
  return html`<div class="edge ${mark}" aria-hidden="true" data-id="${edgeId(edge)}">${lineHTML(edge)}</div>`;
}

/** What lies beyond the canvas can be scrolled to. */
export function canvas(): Markup {
  const { nodes, edges } = theScheme();
  const width = Math.max(0, ...nodes.map(({ x }) => x)) + WIDTH + MARGIN;
  const height = Math.max(0, ...nodes.map(({ y }) => y)) + ROW;
  return html`<section class="canvas" aria-label="Схема">
    <div class="area"><div class="plane" style="--width:${WIDTH}px;--height:${HEIGHT}px;min-width:${width}px;min-height:${height}px">${edges.map(edgeHTML)}${nodes.map(stepHTML)}</div></div>
    ${ibtn('refresh', 'wfReset', 'Расставить заново', { cls: 'sm', s: 16, disabled: !canDraw() })}
  </section>`;
}

export const cardOf = (id: string): HTMLElement | null => $(`.step[data-id="${id}"]`);

export const showStep = (id: string): void => cardOf(id)?.scrollIntoView({ block: 'nearest', inline: 'nearest' });

/**
 * Takes a step up. What this gives moves it to a place on the canvas, with the lines that end at it: all that has to be
 * looked up or measured for that has been.
 */
export function takeStep(step: WorkflowStep): (x: number, y: number) => void {
  const card = cardOf(step.id)!;
  const plane = card.parentElement!;
  const most = plane.offsetWidth - WIDTH - MARGIN;
  const lines = theScheme()
    .edges.filter(([from, to]) => from === step.id || to === step.id)
    .map((edge) => [$(`[data-id="${edgeId(edge)}"]`, plane)!, edge] as const);
  return (toX, toY) => {
    const [x, y] = [clamp(toX, 0, most), Math.max(8, toY)];
    if (x === step.x && y === step.y) return;
    Object.assign(step, { x, y });
    card.style.translate = `${x}px ${y}px`;
    for (const [line, edge] of lines) patch(line, lineHTML(edge));
  };
}
