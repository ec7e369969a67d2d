/*
 * Lists the running processes and all processes on the phone, and opens one in a sheet. Rows pass
 * the process, and for a run also its id, to A.mFlow, which picks the run to show and draws each
 * step by how far that run has come. If the user may do the next step, the foot of the sheet
 * offers it; that button leads to A.mFlowDo, which hands over to the action flowDo.
 */
import { FLOW_RUNS, type ProcessRun } from '#data';
import { $, A, closeModal, count, empty, html, intoSight, type Markup, openModal, run, S, type Tone } from '#kit';
import { flowPW, type Process, type Step } from '#messenger/processes/process.ts';
import { FLOW_BY, FLOWS } from '#messenger/processes/processes.ts';
import { mayDo } from '#messenger/processes/rights.ts';
import { flowRunFor, runById, stepOf } from '#messenger/processes/runs.ts';
import { STATES, stateOf } from '#messenger/processes/screen/diagram.ts';
import { mBtn, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

function running(one: ProcessRun): Markup {
  const { id, flow, i, who } = one;
  // The index i counts from 0, so a run with i = 2 in a process of five steps reads as step 3 of
  // 5.
  const { icon, n, steps } = FLOW_BY[flow]!;
  return mRow({
    icon,
    title: n,
    sub: `Шаг ${i + 1} из ${steps.length}: ${steps[i].t} · ${who}`,
    use: { a: 'mFlow', f: flow, run: id },
  });
}

const process = ({ id, icon, n, steps, lanes }: Process): Markup =>
  mRow({
    icon,
    tone: 'mute',
    title: n,
    sub: `${count(steps.length, 'шаг', 'шага', 'шагов')} · ${lanes.join(' → ')}`,
    use: { a: 'mFlow', f: id },
  });

MS.m_flows = {
  title: 'Сквозные процессы',
  desc: 'Процессы между отделами: на каком шаге заказ, закупка или найм и у кого сейчас мяч. Следующий шаг можно выполнить прямо с телефона.',
  hints: ['Запущенные процессы', 'Шаги процесса', 'Следующий шаг'],
  mod: 'flows',
  render() {
    const runs = FLOW_RUNS.filter(({ st }) => st === 'run');
    return html`${mNav('Процессы')}
      ${mSec('В работе', runs.length ? runs.map(running) : empty('split', 'Нет запущенных процессов'))}
      ${mSec('Все процессы', FLOWS.map(process))}`;
  },
};

/** How a step looks, by how far the run has come with it. */
const LOOKS: Record<ReturnType<typeof stateOf>, readonly [tone: Tone, icon?: string]> = {
  done: ['ok', 'check'],
  now: ['acc'],
  ahead: ['mute'],
};

function stepRow({ lanes }: Process, step: Step, i: number, one?: ProcessRun): Markup {
  const state = stateOf(i, one);
  // Only a finished step has an icon of its own. The others fall back to 'zap' if the step is
  // automatic and to 'user' if a person does it.
  const [tone, icon = step.auto ? 'zap' : 'user'] = LOOKS[state];
  return mRow({
    icon,
    tone,
    title: `${i + 1}. ${step.t}`,
    sub: html`${lanes[step.lane]} · ${step.auto ? 'автоматически' : flowPW(step)}${one && html`<span class="heard">, ${STATES[state].toLowerCase()}</span>`}`,
    cls: state,
  });
}

/** The run that a process is shown with: the one that is asked for, the one that goes on, or the one just finished. */
function runOf(flow: string, id: string | undefined): ProcessRun | undefined {
  // S.flowRun holds one id for all processes, so its run counts only if it belongs to the process
  // being opened.
  const last = runById(S.flowRun);
  return runById(id) ?? flowRunFor(flow) ?? (last?.flow === flow ? last : undefined);
}

A.mFlow = ({ dataset: { f = '', run: id } }) => {
  const flow = FLOW_BY[f];
  if (!flow) return;
  const one = runOf(f, id);
  // Without a run, or with no step left in it, next is empty and the sheet gets no button.
  const next = one && stepOf(one);
  const sheet = openModal({
    title: flow.n,
    sub: flow.d,
    body: flow.steps.map((step, i) => stepRow(flow, step, i, one)),
    foot: next && mayDo(next) && mBtn(`Выполнить шаг ${one.i + 1}`, { a: 'mFlowDo', id: one.id, i: one.i }),
  });
  // stepRow sets the state as the class of its row, so '.now' finds the current step. The sheet
  // must exist before the search.
  intoSight($('.now', sheet));
};

A.mFlowDo = (button) => {
  closeModal();
  // The button keeps its dataset after the sheet is closed, so the run id and step index can still
  // be read from it.
  run('flowDo', button);
};
