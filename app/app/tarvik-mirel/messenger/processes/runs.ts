import { FLOW_RUNS, type ProcessRun } from '#data';
import { toast } from '#kit';
import { inOneGo, keptItems, layOver, replaceName, xAudit, xRedraw } from '#records';
import type { Process, Step } from './process.ts';
import { FLOW_BY } from './processes.ts';
import { Hindrance } from './steps/records.ts';

const kept = keptItems<ProcessRun>('run');

// The first runs follow the day until somebody moves them on. Those that were begun here come before them.
layOver(FLOW_RUNS, (first) => {
  const all = new Map(first.map((run) => [run.id, run]));
  for (const [id, run] of kept.all()) all.set(id, run as ProcessRun);
  const runs = [...all.values()];
  const begun = runs.splice(first.length).sort((a, b) => b.at - a.at);
  return [...begun, ...runs];
});

// The client or the supplier that a run is about may get another name.
replaceName.wrap((inner) => (renaming) => {
  const { from, to } = renaming;
  for (const run of FLOW_RUNS.filter(({ who }) => who.startsWith(`${from}, `))) {
    run.who = to + run.who.slice(from.length);
    kept.change(run.id, run);
  }
  return inner(renaming);
});

/** The number that a new run has, less those that there are. */
const BEFORE = 413;

/** The latest run of a process that isn't finished. */
export const flowRunFor = (flow: string): ProcessRun | undefined =>
  FLOW_RUNS.find((run) => run.flow === flow && run.st === 'run');

/** A run as it stands now. Another window may have moved it on, so hold its id and not the run. */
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

/**
 * Does the current step of a run. Returns what has come of it; nothing where there is none to do, or where it failed,
 * which the user is told.
 */
export function flowExec(run: ProcessRun): string | undefined {
  const { flow, i, ctx, log, at } = run;
  const step = stepOf(run);
  if (!step) return;
  const { n, steps } = FLOW_BY[flow]!;
  let message: string | undefined;
  try {
    inOneGo(() => {
      message = step.run(ctx, at);
    });
    const st = i + 1 < steps.length ? 'run' : 'done';
    Object.assign(run, { i: i + 1, log: [...log, [i, Date.now(), message]], st } satisfies Partial<ProcessRun>);
    xAudit('Шаг процесса', `${n}: ${step.t}`);
  } catch (error) {
    if (!(error instanceof Hindrance)) console.error('step', run.id, i, error);
    const why = error instanceof Hindrance ? error.message : 'произошла ошибка';
    toast(`Шаг «${step.t}» не выполнен: ${why}. Процесс остался на этом шаге`, 'err');
  }
  // Whoever tries a failed step again goes on with what it has made.
  kept.change(run.id, run);
  xRedraw();
  return message;
}
