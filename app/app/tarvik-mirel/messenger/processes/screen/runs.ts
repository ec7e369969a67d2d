/*
 * Shows the runs as a table: what each is about, how far it has come, whose turn it is, and
 * buttons to go on. The cells are built from the run and from its process, looked up by run.flow,
 * which therefore has to be a key of FLOW_BY.
 */
import { FLOW_RUNS, type ProcessRun } from '#data';
import { ago, av, btn, type Column, gauge, html, ic, type Markup, panel, percentOf, pill } from '#kit';
import { longTable } from '#records';
import { flowPW } from '../process.ts';
import { FLOW_BY } from '../processes.ts';
import { stepOf } from '../runs.ts';
import { stepButton } from './next-step.ts';

function progress({ flow, i, st }: ProcessRun): Markup {
  const { length } = FLOW_BY[flow]!.steps;
  // Here i serves as the number of steps done: with i = 2 of 4, the label reads "2/4" and half is
  // filled.
  return gauge(percentOf(i, length), `${i}/${length}`, st === 'done' ? 'ok' : 'acc');
}

/** Who has to do something now. */
function turn(run: ProcessRun): Markup {
  const step = stepOf(run);
  if (!step) return pill('Завершён', 'ok');
  // This comes before the name, since nobody has to act on an automatic step.
  if (step.auto) return pill('Автоматически', 'info');
  const name = flowPW(step);
  return html`<div class="named">${av(name, 22)}<span>${name}</span></div>`;
}

/**
 * Those who may not do the step get no first button. The second passes the run's id too, so the
 * diagram opens on this very run.
 */
const buttons = (run: ProcessRun): Markup =>
  html`<div class="acts">${stepButton(run, 'Следующий шаг')}${btn('Схема', { cls: 'sm', a: 'flowMap', data: { id: run.flow, run: run.id }, about: run.id })}</div>`;

function title({ id, flow, who }: ProcessRun): Markup {
  const { icon, n } = FLOW_BY[flow]!;
  return html`<div class="named">${ic(icon)}<div><b>${n}</b><small class="folded">${who}</small><small>${id}</small></div></div>`;
}

const COLUMNS: Column<ProcessRun>[] = [
  { l: 'Процесс', r: title },
  { l: 'Объект', k: 'who', w: 196, cls: 'extra' },
  { l: 'Прогресс', r: progress, w: 104 },
  { l: 'Сейчас у', r: turn, w: 176 },
  { l: 'Идёт', r: ({ at }) => ago(at).replace(' назад', ''), w: 120, cls: 'extra' },
  { l: '', r: buttons, w: 224 },
];

/** All runs, and who has to do something now. */
export const runs = (): Markup => panel(null, longTable('flow-runs', COLUMNS, FLOW_RUNS), { cls: 'fill', flush: true });
