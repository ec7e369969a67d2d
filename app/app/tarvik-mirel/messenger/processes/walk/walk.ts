import type { ProcessRun } from '#data';

/** A walk through a process, in the role of everyone who takes part. */
export interface Walk {
  run: ProcessRun['id'];
  /** The steps that are done, and what has come of each. */
  made: (readonly [step: number, message: string])[];
}
