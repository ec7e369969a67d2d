import type { ProcessRun } from '#data';
import { count } from '#kit';
import { personPerson } from '#roles/personas/person.ts';
import { PER_BY } from '#roles/personas/personas.ts';
import type { ModuleId } from '#shell';

/** The ids of the records that a run is about, and of those that its steps have made. */
export type Made = ProcessRun['ctx'];

/** What somebody does before the work goes on to the next one. */
export interface Step {
  /** The department, by its place in the process's `lanes`. */
  lane: number;
  /** The id of the persona who does it. */
  role: string;
  /** Nobody has to do it. */
  auto?: true;
  /** The title, and more about it. */
  t: string;
  d: string;
  /** The systems that are used. */
  sys: readonly string[];
  /** The screen where it is done. */
  r: readonly [module: ModuleId, tab?: string];
  /** Does it: makes or moves on the records of the run, which began then. Returns what has come of it. */
  run(made: Made, began: number): string;
}

/** Work that passes from one department to the next. */
export interface Process {
  id: string;
  n: string;
  icon: string;
  /** In a sentence. */
  d: string;
  /** How long it usually takes. */
  sla: string;
  lanes: readonly string[];
  steps: readonly Step[];
}

/** What the persona of a step is called. */
export const flowPN = ({ role }: Step): string => PER_BY()[role]!.n;

/** Who does a step. */
export const flowPW = ({ role }: Pick<Step, 'role'>): string => personPerson(PER_BY()[role]!).name;

/** The same, or that nobody has to. */
export const doneBy = (step: Step): string => (step.auto ? 'Автоматически' : flowPW(step));

/** "9 шагов, 6 подразделений" */
export const extentOf = ({ steps, lanes }: Process): string =>
  `${count(steps.length, 'шаг', 'шага', 'шагов')}, ${count(lanes.length, 'подразделение', 'подразделения', 'подразделений')}`;
