/*
 * Builds the panel beside the diagram for one step: its text, who does it, its state and the
 * systems involved. The state comes from the same stateOf that belongs to the diagram, and it
 * decides whether the step can be done from here.
 */
import type { ProcessRun } from '#data';
import { btn, facts, html, ic, type Markup, panel, tag } from '#kit';
import { doneBy, flowPN, type Process } from '../process.ts';
import { STATES, stateOf } from './diagram.ts';
import { stepButton } from './next-step.ts';

/** More about a step of a process, and what to do about it. */
export function flowStepPanel({ id, lanes, steps }: Process, i: number, run?: ProcessRun): Markup | undefined {
  const step = steps[i];
  // An index without a step, such as 5 in a process of 5, yields no panel at all.
  if (!step) return;
  const { lane, t, d, sys } = step;
  const state = stateOf(i, run);
  const look = btn(`Открыть экран: ${flowPN(step)}`, { icon: 'eye', cls: 'sm', a: 'flowSee', data: { id, i } });
  return panel(
    `Шаг ${i + 1} из ${steps.length}`,
    html`<div class="stack">
      <div><b>${t}</b><p>${d}</p></div>
      ${facts([
        ['Подразделение', lanes[lane]],
        ['Кто', doneBy(step)],
        ['Статус', STATES[state]],
      ])}
      <div class="row">${sys.map((name) => tag(html`${ic('plug', 13)} ${name}`))}</div>
      <div class="row">${run && state === 'now' && stepButton(run, 'Выполнить шаг', 'check')}${look}</div>
    </div>`,
    { cls: 'c4 short flow-step' },
  );
}
