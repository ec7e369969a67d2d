/*
 * Closes a walk with a dialog that lists the steps done and the message each one left.
 */
import type { ProcessRun } from '#data';
import { btn, html, ic, openModal } from '#kit';
import { extentOf, flowPW } from '../process.ts';
import { FLOW_BY } from '../processes.ts';
import { outcome } from '../screen/outcome.ts';

/** Tells at the end of a walk what has come of each step. */
export function summary({ flow, log }: ProcessRun): void {
  const process = FLOW_BY[flow]!;
  const { n, steps } = process;
  // The list follows the run's log, not the steps: an entry with i = 2 is numbered 3 and titled
  // from steps[2], so each entry must point to a step that exists.
  openModal({
    title: 'Процесс пройден',
    sub: n,
    body: html`<div class="launched">
        ${ic('okc', 48)}
        <h3>${extentOf(process)}</h3>
        <p>Каждый шаг выполнен в своей роли. Документы созданы по-настоящему — их можно открыть.</p>
      </div>
      <ol>${log.map(
        ([i, , made = '']) =>
          html`<li class="item"><span class="cnt">${i + 1}</span><div><b>${steps[i].t}</b><small>${flowPW(steps[i])} · ${outcome(made)}</small></div></li>`,
      )}</ol>`,
    foot: btn('Готово', { cls: 'pri', a: 'closeModal' }),
  });
}
