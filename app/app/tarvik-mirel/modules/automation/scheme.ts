import { type Edge, type StepKind, WF_TPL, WORKFLOWS, type Workflow } from '#data';
import { $, A, clamp, S } from '#kit';
import { go, refresh } from '#shell';

export interface Step extends StepKind {
  id: string;
  /** Its place among the steps with which the scheme began; one that was added has none. */
  col?: number;
  row?: number;
  /** Where its upper left corner is on the canvas. */
  x: number;
  y: number;
  /** What has been set for it, by field. */
  set: Record<string, string | undefined>;
}

/** The steps of an automation, as somebody arranges them. */
export interface Scheme extends Pick<Workflow, 'n' | 'on'> {
  /** The automation's id; none for one that was never saved. */
  id?: string;
  nodes: Step[];
  edges: Edge[];
  /** Whether its steps have found their places; for that there has to be a canvas. */
  placed?: boolean;
  /** The steps that the last test run has come to, and whether it still goes on. */
  ran: string[];
  runs?: boolean;
}

declare module '#kit/state/state.ts' {
  interface State {
    wf: Scheme | null;
    /** The id of the selected step. */
    wfSel: string | null;
  }
}

S.wf = null;
S.wfSel = null;

/** Puts the steps with which every automation begins on the canvas, in place of all that is there. */
export function wfLoad({ id, n, on }: Pick<Scheme, 'id' | 'n' | 'on'>): Scheme {
  const nodes = WF_TPL.nodes.map((step) => ({ ...step, x: 0, y: 0, set: {} }));
  S.wf = { id, n, on, nodes, edges: [...WF_TPL.edges], ran: [] };
  S.wfSel = 'n2';
  return S.wf;
}

/** The scheme on the canvas. Who hasn't opened any sees that of the first automation. */
export const theScheme = (): Scheme =>
  S.wf ?? wfLoad(WORKFLOWS.find(({ id }) => id === 'w1') ?? WORKFLOWS[0] ?? { n: 'Новый сценарий', on: false });

export const showBuilder = (): void => go('automation', 'builder');

export const stepOf = (id: string | null | undefined): Step | undefined => S.wf?.nodes.find((step) => step.id === id);

/** How large a step is. All are, so nothing has to be measured to draw what joins them. */
export const WIDTH = 212;
export const HEIGHT = 76;

/** How far the columns and rows are apart. */
const COLUMN = 240;
export const ROW = 112;

/** The least room between a step and the edge of the canvas. */
export const MARGIN = 12;

/**
 * Finds a place for every step: its own in the scheme, or a row below all others. Where the canvas is narrow, the
 * columns stand closer.
 */
export function wfLayout(): void {
  const canvas = $('.canvas > .area');
  if (!canvas) return;
  const scheme = theScheme();
  const middle = (canvas.clientWidth - WIDTH) / 2;
  const apart = clamp(middle - MARGIN, WIDTH / 2 + MARGIN, COLUMN);
  const left = Math.max(MARGIN, middle - apart);
  let last = Math.max(-1, ...scheme.nodes.map(({ row = -1 }) => row));
  for (const step of scheme.nodes) {
    step.x = left + (1 + (step.col ?? 0)) * apart;
    step.y = 2 * MARGIN + (step.row ?? ++last) * ROW;
  }
  scheme.placed = true;
  refresh();
  canvas.scrollTo(0, 0);
}

A.wfReset = wfLayout;
