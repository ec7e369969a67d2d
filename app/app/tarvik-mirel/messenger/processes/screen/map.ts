/*
 * Renders the page with the diagram of one process and handles the clicks that change what it
 * shows. What is chosen lives in S: flowSel, flowRun and flowNode. The handlers change these, then
 * refresh or navigate, and the head and the body read them anew. The steps, the history and the
 * side panel all work from the same process, run and node, so that they agree.
 */
import type { ProcessRun } from '#data';
import { A, ago, btn, chips, dropSecondPress, html, ic, item, type Markup, pageHead, panel, S, toast } from '#kit';
import { guardChange, xModDenied } from '#records';
import { refresh } from '#shell';
import { doneBy, flowPN, type Process } from '../process.ts';
import { FLOW_BY, FLOWS } from '../processes.ts';
import { mayRun } from '../rights.ts';
import { beginRun, flowRunFor, runById } from '../runs.ts';
import { chooseFlow, openFlow } from '../shown.ts';
import { diagram } from './diagram.ts';
import { outcome } from './outcome.ts';
import { flowStepPanel } from './step.ts';
import { walkButton } from './walk-button.ts';

/**
 * An id in S that no process has falls back to the first process, so the head and the diagram have
 * something to show.
 */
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
    const { t, r } = steps[i];
    // The result is left out when the step yielded none or when the user has no access to the
    // section named first in r; who did it and when stay visible.
    const what = made && !xModDenied(r[0]) && html` · ${outcome(made)}`;
    return item(html`${ic('check')}<div><b>${t}</b><small>${doneBy(steps[i])} · ${ago(at)}${what}</small></div>`);
  });
  return panel('История', lines, { flush: true });
}

/** The diagram of a process, how far a run has come there, and more about the chosen step. */
export function map(): Markup {
  const process = shownFlow();
  const run = runById(S.flowRun) ?? flowRunFor(process.id);
  // A click on the first step stores 0, which ?? keeps. Without a choice, a running run points to
  // its current step, and a finished or absent one to step 0.
  const node = S.flowNode ?? (run?.st === 'run' ? run.i : 0);
  // A chip takes the name up to its arrow: "Вакансия → первый рабочий день" becomes "Вакансия",
  // and a name without an arrow stays whole.
  const choices = FLOWS.map(({ id, n }) => [id, n.split(' →', 1)[0]] as const);
  return html`<div class="stack">
    ${chips(choices, process.id, 'flowSel')}
    <div class="grid roomy">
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

A.flowStart = ({ dataset: { id } }) => {
  const process = FLOW_BY[id!];
  // The right is checked again here, as the button was drawn earlier than it is pressed.
  if (!process || !guardChange('flows')) return;
  dropSecondPress();
  openFlow(process.id, beginRun(process, 'Новый экземпляр').id);
  toast(`Процесс запущен: первый шаг у роли «${flowPN(process.steps[0])}»`);
};
