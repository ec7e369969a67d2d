import type { ProcessRun } from '#data';
import { A, btn, closeToast, dropSecondPress, type Markup, S, toast } from '#kit';
import { xModDenied } from '#records';
import { go, refresh } from '#shell';
import { guardStep, mayDo } from '../rights.ts';
import { flowExec, runById, stepOf } from '../runs.ts';
import { chooseFlow, showChosen } from '../shown.ts';

/** The button that does the current step of a run, for those who may. */
export function stepButton(run: ProcessRun, label: string, icon?: string): Markup | undefined {
  const step = stepOf(run);
  if (!step || !mayDo(step)) return;
  const { id, i } = run;
  return btn(label, { icon, cls: 'pri sm', a: 'flowDo', data: { id, i }, about: `${id}, ${step.t}` });
}

/** The message that tells what has come of the last step. */
let told: HTMLElement | undefined;

A.flowDo = ({ dataset: { id, i } }) => {
  const run = runById(id);
  const step = run && stepOf(run);
  // Another window may have done it already.
  if (!step || run.i !== Number(i) || !guardStep(step)) return;
  // In its place, there is the button for the next step at once.
  dropSecondPress();
  const message = flowExec(run);
  if (message === undefined) return;
  const [route, tab] = step.r;
  const isOpen = run.st === 'run' && !xModDenied(route);
  // A finished run stays on the diagram, at its last step.
  chooseFlow(run.flow, run.id);
  if (run.st === 'done') S.flowNode = run.log.length - 1;
  refresh();
  showChosen();
  if (told) closeToast(told);
  told = toast(
    `${step.t}: ${message}`,
    'ok',
    isOpen ? { label: 'Открыть экран', fn: () => go(route, tab) } : undefined,
  );
};
