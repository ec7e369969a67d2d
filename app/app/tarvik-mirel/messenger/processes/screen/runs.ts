import { FLOW_RUNS, type ProcessRun } from '#data';
import {
  ago,
  av,
  btn,
  type Column,
  gauge,
  html,
  ic,
  type Markup,
  nameHTML,
  type Piece,
  panel,
  percentOf,
  pill,
} from '#kit';
import { longTable } from '#records';
import { flowPW } from '../process.ts';
import { FLOW_BY } from '../processes.ts';
import { stepOf } from '../runs.ts';
import { stepButton } from './buttons.ts';

function progress({ flow, i, st }: ProcessRun): Markup {
  const { length } = FLOW_BY[flow]!.steps;
  return gauge(percentOf(i, length), `${i}/${length}`, st === 'done' ? 'ok' : 'acc');
}

/** Who has to do something now. */
function turn(run: ProcessRun): Markup {
  const step = stepOf(run);
  if (!step) return pill('Завершён', 'ok');
  if (step.auto) return pill('Автоматически', 'info');
  const name = flowPW(step);
  return html`<span class="named">${av(name, 22)}<span>${name}</span></span>`;
}

const buttons = (run: ProcessRun): Piece =>
  html`${stepButton(run, 'Следующий шаг')}${btn('Схема', { cls: 'sm', a: 'flowMap', data: { id: run.flow, run: run.id }, about: run.id })}`;

const COLUMNS: Column<ProcessRun>[] = [
  {
    l: 'Процесс',
    r: ({ id, flow }) => html`<div class="named">${ic(FLOW_BY[flow]!.icon)}${nameHTML(FLOW_BY[flow]!.n, id)}</div>`,
  },
  { l: 'Объект', k: 'who' },
  { l: 'Прогресс', r: progress, w: 120 },
  { l: 'Сейчас у', r: turn, w: 168 },
  { l: 'Идёт', r: ({ at }) => ago(at).replace(' назад', ''), w: 112 },
  { l: '', r: buttons, w: 220 },
];

/** All runs, and who has to do something now. */
export const runs = (): Markup => panel(null, longTable('flow-runs', COLUMNS, FLOW_RUNS), { flush: true });
