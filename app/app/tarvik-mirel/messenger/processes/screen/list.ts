/*
 * Builds the page on which the processes are listed: a row of key figures, then one card per
 * process from FLOWS. The figures are counted from FLOWS, FLOW_RUNS and CYCLE each time the page
 * is rendered, so a new process or run shows up without a change here. The buttons on a card only
 * carry the process id; the actions behind them open the diagram or start the walk.
 */
import { FLOW_RUNS } from '#data';
import { btn, count, html, inStatus, kpi, type Markup, monthName, panel, pct, percentOf, plural, tile } from '#kit';
import { CYCLE } from '../cycle.ts';
import type { Process } from '../process.ts';
import { FLOWS } from '../processes.ts';
import { flowRunFor } from '../runs.ts';
import { walkButton } from './walk-button.ts';

function figures(): Markup {
  // The Set counts a lane name once, however many processes share it: "Финансы" takes part in
  // several and adds 1. Lanes are matched by their exact text.
  const sides = new Set(FLOWS.flatMap(({ lanes }) => lanes)).size;
  const steps = FLOWS.flatMap((process) => process.steps);
  const automatic = percentOf(steps.filter(({ auto }) => auto).length, steps.length);
  return html`<div class="kpis">
    ${kpi({ label: 'Процессов', value: FLOWS.length, dl: `между ${sides} ${plural(sides, 'участником', 'участниками', 'участниками')}`, icon: 'split' })}
    ${kpi({ label: 'Запущено', value: inStatus(FLOW_RUNS, 'run'), dl: 'в работе сейчас', icon: 'play' })}
    ${kpi({ label: 'Автоматических шагов', value: pct(automatic, 0, false), dl: 'делают Mirel и интеграции', icon: 'zap' })}
    ${kpi({ label: 'Заказ → деньги', value: `${CYCLE.hours} ч`, dl: `в среднем, −${CYCLE.fewer} ч к ${monthName(-1, 'dative')}`, icon: 'clock' })}
  </div>`;
}

function card(process: Process): Markup {
  const { id, n, icon, d, sla, lanes, steps } = process;
  const run = flowRunFor(id);
  // A run counts its steps from 0, so i = 2 reads "шаг 3". Without a run the entry is undefined,
  // and the filter drops it before the join.
  const facts = [
    count(steps.length, 'шаг', 'шага', 'шагов'),
    `обычно ${sla}`,
    run && `сейчас: шаг ${run.i + 1}`,
  ].filter(Boolean);
  return panel(
    html`<span class="row">${tile(icon)}<span class="grow">${n}</span></span>`,
    html`<div class="stack" style="gap:8px"><p>${d}</p><p class="toned mute">${lanes.join(' › ')}</p><small class="muted">${facts.join(' · ')}</small></div>`,
    { foot: html`${walkButton(process, 'sm')}${btn('Схема', { cls: 'sm', a: 'flowMap', data: { id }, about: n })}` },
  );
}

/** All processes, each on a card. */
export const processes = (): Markup =>
  html`<div class="stack">${figures()}<div class="cards" style="--min:320px">${FLOWS.map(card)}</div></div>`;
