import type { ProcessRun } from '#data';
import { btn, type Markup } from '#kit';
import type { Process } from '../process.ts';
import { mayDo } from '../rights.ts';
import { stepOf } from '../runs.ts';

/** Starts a walk through a process, in the role of everyone who takes part. */
export const walkButton = ({ id, n }: Process, cls = ''): Markup =>
  btn('Пройти по ролям', { icon: 'play', cls: `pri ${cls}`, a: 'flowWalk', data: { id }, about: n });

/** Does the current step of a run, for those who may. */
export function stepButton(run: ProcessRun, label: string, icon?: string): Markup | undefined {
  const step = stepOf(run);
  if (!step || !mayDo(step)) return;
  const { id, i } = run;
  return btn(label, { icon, cls: 'pri sm', a: 'flowDo', data: { id, i }, about: `${id}, ${step.t}` });
}
