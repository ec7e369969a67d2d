import type { ProcessRun } from '#data';
import { html, ic, type Markup } from '#kit';
import { flowPW, type Process, type Step } from '../process.ts';

export const STATES = { done: 'Выполнен', now: 'Сейчас', ahead: 'Впереди' };

/** How far a run has come with a step. */
export function stateOf(i: number, run?: ProcessRun): keyof typeof STATES {
  if (!run || i > run.i) return 'ahead';
  return i < run.i ? 'done' : 'now';
}

/** "Диана К." */
function shortName(step: Step): string {
  const [first, second] = flowPW(step).split(' ');
  return second ? `${first} ${second[0]}.` : first;
}

/** The way to a step from the one before it: down, across, and down again. */
function way(from: number, to: number, isDone: boolean): Markup {
  const [left, right] = [Math.min(from, to), Math.max(from, to)];
  const side = to > from ? 'right' : to < from ? 'left' : 'down';
  return html`<i class="way ${side} ${isDone && 'done'}" style="grid-column:${left + 1}/${right + 2};--span:${right - left + 1}"></i>`;
}

/**
 * A process as a diagram: a column for each department, a line for each step, and how far the run has come. The chosen step
 * is marked.
 */
export function diagram({ n, lanes, steps }: Process, run: ProcessRun | undefined, chosen: number): Markup {
  const line = (step: Step, i: number): Markup => {
    const { lane, t, auto } = step;
    const state = stateOf(i, run);
    const who = auto ? 'авто' : shortName(step);
    const about = [lanes[lane], auto ? 'автоматически' : flowPW(step), run && STATES[state].toLowerCase()]
      .filter(Boolean)
      .join(', ');
    return html`<li>
      ${i > 0 && way(steps[i - 1].lane, lane, state === 'done')}
      <button type="button" class="${state} ${i === chosen && 'on'}" style="grid-column:${lane + 1}" data-a="flowNode" data-i="${i}"
        aria-description="${about}" aria-pressed="${String(i === chosen)}"${state === 'now' && html` aria-current="step"`}${i === chosen && html` focusgroupstart`}>
        ${state !== 'ahead' && ic(state === 'done' ? 'check' : 'play', 16)}<small><span class="heard">Шаг </span>${i + 1} · ${who}</small>
        ${t}
      </button>
    </li>`;
  };
  return html`<div class="flow" style="--lanes:${lanes.length}">
    <div class="lanes" aria-hidden="true">${lanes.map((lane) => html`<b>${lane}</b>`)}</div>
    <ol aria-label="Схема процесса ${n}" focusgroup="toolbar block">${steps.map(line)}</ol>
  </div>`;
}
