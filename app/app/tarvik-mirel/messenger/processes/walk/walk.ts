import type { ProcessRun } from '#data';
import { $, A, dropSecondPress, mobileOn, S, toast } from '#kit';
import { XS, xModDenied } from '#records';
import { PER_BY } from '#roles/personas/personas.ts';
import { pMod } from '#roles/rights/levels.ts';
import { lookAs } from '#roles/switching/look.ts';
import { returnTo } from '#roles/switching/switch.ts';
import { go } from '#shell';
import type { Process } from '../process.ts';
import { FLOW_BY } from '../processes.ts';
import { beginRun, flowExec, runById } from '../runs.ts';
import { chooseFlow, showChosen } from '../shown.ts';
import { BAR } from './bar.ts';
import { summary } from './summary.ts';

/** A step that the user sees in the role of whoever does it. */
interface SeenStep {
  flow: Process['id'];
  run?: ProcessRun['id'];
  i: number;
  /** The user does this step and the next ones, until the process is through. */
  walks?: true;
}

declare module '#roles/switching/apply.ts' {
  interface Look extends SeenStep {}
}

/** Seats the user where a step is done, at its screen. */
function openStep(seen: SeenStep): void {
  const { role, r } = FLOW_BY[seen.flow]!.steps[seen.i];
  lookAs(role, seen);
  go(...r);
  $(`${BAR} .pri`)!.focus();
  dropSecondPress();
}

A.flowWalk = ({ dataset }) => {
  const process = FLOW_BY[dataset.id ?? ''];
  if (process && !xModDenied('flows')) flowWalkGo(beginRun(process, 'Демонстрационный проход'));
};

/** Goes on to the step that a run has come to, or ends the walk after the last one. */
function flowWalkGo(run: ProcessRun): void {
  const { id, flow, i, st } = run;
  if (st === 'done') {
    leave();
    summary(run);
    return;
  }
  // The steps are shown as they look on a desktop.
  S.forceDesktop ||= mobileOn();
  openStep({ flow, run: id, i, walks: true });
}

A.flowWalkNext = () => {
  if (!XS.look?.walks) return;
  const { run: id, i, back } = XS.look;
  const run = runById(id);
  // An administrator may have closed the processes to the user meanwhile.
  if (!run || pMod(PER_BY()[back.persona], 'flows') === 'none') return leave();
  // Somebody may have done the step elsewhere meanwhile.
  if (run.i !== i) return flowWalkGo(run);
  const message = flowExec(run);
  if (message === undefined) return;
  flowWalkGo(run);
  // A change of role closes what was said before. In the end, the summary says it.
  if (XS.look) toast(message);
};

/** Brings the user back to their own seat, and to the diagram of the process. */
function leave(): void {
  if (!XS.look) return;
  const { back, flow, run, i, walks } = XS.look;
  returnTo(back);
  chooseFlow(flow, run);
  S.flowNode = walks ? null : i;
  go('flows', 'map');
  showChosen();
}

A.flowWalkStop = leave;

A.flowSee = ({ dataset: { id = '', i } }) => {
  openStep({ flow: id, run: S.flowRun ?? undefined, i: Number(i) });
};
