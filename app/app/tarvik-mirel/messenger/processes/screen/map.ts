import type { ProcessRun } from '#data';
import {
  A,
  ago,
  btn,
  chips,
  closeToast,
  dropSecondPress,
  html,
  ic,
  item,
  type Markup,
  pageHead,
  panel,
  S,
  toast,
} from '#kit';
import { guardChange, xModDenied } from '#records';
import { go, refresh } from '#shell';
import { flowPN, flowPW, type Process } from '../process.ts';
import { FLOW_BY, FLOWS } from '../processes.ts';
import { guardStep, mayRun } from '../rights.ts';
import { beginRun, flowExec, flowRunFor, runById, stepOf } from '../runs.ts';
import { chooseFlow, openFlow, showChosen } from '../shown.ts';
import { walkButton } from './buttons.ts';
import { diagram } from './diagram.ts';
import { outcome } from './outcome.ts';
import { flowStepPanel } from './step.ts';

const shownFlow = (): Process => FLOW_BY[S.flowSel] ?? FLOWS[0];

export function mapHead(): Markup {
  const process = shownFlow();
  const { id, n, d } = process;
  const begin = mayRun() && btn('Запустить новый', { icon: 'plus', a: 'flowStart', data: { id } });
  return pageHead(n, d, html`${walkButton(process)}${begin}`);
}

/** Who has done which step of a run and when, and for those who may see its section, what has come of it. */
function history({ steps }: Process, { log }: ProcessRun): Markup {
  const lines = log.map(([i, at, made]) => {
    const { t, auto, r } = steps[i];
    const who = auto ? 'Автоматически' : flowPW(steps[i]);
    const what = made && !xModDenied(r[0]) && html` · ${outcome(made)}`;
    return item(html`${ic('check')}<div><b>${t}</b><small>${who} · ${ago(at)}${what}</small></div>`);
  });
  return panel('История', lines, { flush: true });
}

/** The diagram of a process, how far a run has come there, and more about the chosen step. */
export function map(): Markup {
  const process = shownFlow();
  const run = runById(S.flowRun) ?? flowRunFor(process.id);
  const node = S.flowNode ?? (run?.st === 'run' ? run.i : 0);
  const choices = FLOWS.map(({ id, n }) => [id, n.split(' →', 1)[0]] as const);
  return html`<div class="stack">
    ${chips(choices, process.id, 'flowSel')}
    <div class="grid">
      <div class="c8 stack">
        ${panel(run ? `Экземпляр ${run.id} · ${run.who}` : 'Схема', diagram(process, run, node), { sub: 'Нажмите на шаг, чтобы увидеть детали', flush: true })}
        ${!!run?.log.length && history(process, run)}
      </div>
      ${flowStepPanel(process, node, run)}
    </div>
  </div>`;
}

A.flowSel = ({ dataset: { v } }) => {
  chooseFlow(v!);
  refresh();
};

A.flowNode = ({ dataset: { i } }) => {
  S.flowNode = Number(i);
  refresh();
};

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

A.flowStart = ({ dataset: { id } }) => {
  const process = FLOW_BY[id!];
  if (!process || !guardChange('flows')) return;
  dropSecondPress();
  openFlow(process.id, beginRun(process, 'Новый экземпляр').id);
  toast(`Процесс запущен: первый шаг у роли «${flowPN(process.steps[0])}»`);
};
