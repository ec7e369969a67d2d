import type { Project } from '#data';
import { S } from '#kit';
import { xRows } from '#records';

declare module '#kit/state/state.ts' {
  interface State {
    /** The project that was chosen last, which may be gone by now. */
    proj: string;
  }
}
S.proj = 'pr1';

/** The project on show: the chosen one, or the first for as long as that is gone. */
export function current(): Project | undefined {
  const all = xRows('project');
  return all.find(({ id }) => id === S.proj) ?? all[0];
}
