import { firstRuns, type ProcessRun } from '#data';
import { refill } from '#kit';
import { inOneGo, keptItems, whenLoaded, xAudit, xRedraw } from '#records';
import type { Process, Step } from './process.ts';
import { FLOW_BY } from './processes.ts';

/** All runs, those that were begun here first, the latest before the others. */
export const FLOW_RUNS: ProcessRun[] = [];

const kept = keptItems<ProcessRun>('run');
const OPENED = Date.now();

function lay(): void {
  const first = firstRuns(OPENED);
  const changed = new Map(kept.all() as [string, ProcessRun][]);
  const now = first.map((run) => changed.get(run.id) ?? run);
  for (const { id } of first) changed.delete(id);
  refill(FLOW_RUNS, [...[...changed.values()].sort((a, b) => b.at - a.at), ...now]);
}
lay();
whenLoaded(lay);

/** The number that the first run had which was begun here, less those that were there. */
const BEFORE = 413;

/** The latest run of a process that isn't finished. */
export const flowRunFor = (flow: string): ProcessRun | undefined =>
  FLOW_RUNS.find((run) => run.flow === flow && run.st === 'run');

export const runById = (id: string | undefined | null): ProcessRun | undefined =>
  FLOW_RUNS.find((run) => run.id === id);

export function beginRun({ id: flow }: Process, who: string): ProcessRun {
  const id = `ПР-${BEFORE + FLOW_RUNS.length}`;
  const run: ProcessRun = { id, flow, i: 0, ctx: {}, log: [], at: Date.now(), st: 'run', who };
  FLOW_RUNS.unshift(run);
  kept.change(id, run);
  xRedraw();
  return run;
}

/** The step that a run has come to; none once it is finished. */
export const stepOf = ({ flow, i }: ProcessRun): Step | undefined => FLOW_BY[flow]?.steps[i];

/** Does the current step of a run. Returns what has come of it; nothing where there is none to do. */
export function flowExec(run: ProcessRun): string | undefined {
  const { flow, i, ctx, log } = run;
  const process = FLOW_BY[flow];
  const step = stepOf(run);
  if (!process || !step) return;
  let message = '';
  inOneGo(() => {
    message = step.run(ctx);
  });
  Object.assign(run, {
    i: i + 1,
    log: [...log, [i, Date.now()]],
    st: i + 1 < process.steps.length ? 'run' : 'done',
  } satisfies Partial<ProcessRun>);
  kept.change(run.id, run);
  xAudit('Шаг процесса', `${process.n}: ${step.t}`);
  xRedraw();
  return message;
}
