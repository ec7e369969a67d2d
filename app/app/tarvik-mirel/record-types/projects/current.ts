import type { Project, Task } from '#data';
import { S } from '#kit';
import { xRows } from '#records';

declare module '#kit/state/state.ts' {
  interface State {
    /** The project that was chosen last, which may be gone by now; empty for the tasks without one. */
    proj: string;
  }
}
S.proj = 'pr1';

/** Whether a task belongs to no project, as those that the assistant gives people. */
export const isLoose = ({ pr }: Task): boolean => !pr;

/** The project on show: the chosen one, or the first for as long as that is gone. None where tasks without one are shown. */
export function currentProject(): Project | undefined {
  const all = xRows('project');
  if (!S.proj && xRows('task').some(isLoose)) return;
  return all.find(({ id }) => id === S.proj) ?? all[0];
}
