import type { WorkflowStep } from '#data';
import { $, clamp } from '#kit';
import { refresh } from '#shell';
import { theScheme } from './scheme.ts';

/** How large a step is. All are, so nothing has to be measured to draw what joins them. */
export const WIDTH = 212;
export const HEIGHT = 76;

/** How far the columns and rows are apart. */
const COLUMN = 240;
export const ROW = 112;

/** The least room between a step and the edge of the canvas, or the next step. */
export const MARGIN = 12;

type Place = Pick<WorkflowStep, 'x' | 'y'>;

const area = (): HTMLElement | null => $('.canvas > .area');

/**
 * A free place for a step: right below the one that leads to it, or as near beside that as possible, so that its line runs
 * behind no other step. One that follows none stands below all.
 */
export function findPlace(before: WorkflowStep | undefined, others: readonly WorkflowStep[]): Place {
  if (!before) {
    const lowest = Math.max(2 * MARGIN - ROW, ...others.map(({ y }) => y));
    return { x: Math.max(MARGIN, (area()!.clientWidth - WIDTH) / 2), y: lowest + ROW };
  }
  const y = before.y + ROW;
  const apart = WIDTH + MARGIN;
  const row = others.filter((step) => Math.abs(step.y - y) < HEIGHT + MARGIN);
  const free = [before.x, ...row.flatMap(({ x }) => [x + apart, x - apart])].filter(
    (x) => x >= 0 && row.every((step) => Math.abs(step.x - x) >= apart),
  );
  const x = free.reduce((best, x) => (Math.abs(x - before.x) < Math.abs(best - before.x) ? x : best));
  return { x, y };
}

/**
 * Finds a place for every step: its own in the scheme, or one near the step that leads to it. Where the canvas is narrow,
 * the columns stand closer.
 */
export function wfLayout(): void {
  const canvas = area();
  if (!canvas) return;
  const scheme = theScheme();
  const middle = (canvas.clientWidth - WIDTH) / 2;
  const apart = clamp(middle - MARGIN, WIDTH / 2 + MARGIN, COLUMN);
  const left = Math.max(MARGIN, middle - apart);
  const placed = scheme.nodes.filter(({ row }) => row !== undefined);
  for (const step of placed) {
    step.x = left + (1 + step.col!) * apart;
    step.y = 2 * MARGIN + step.row! * ROW;
  }
  for (const step of scheme.nodes) {
    if (step.row !== undefined) continue;
    const line = scheme.edges.find(([, to]) => to === step.id);
    const before = placed.find(({ id }) => id === line?.[0]);
    Object.assign(step, findPlace(before, placed));
    placed.push(step);
  }
  scheme.placed = true;
  refresh();
  canvas.scrollTo(0, 0);
}
