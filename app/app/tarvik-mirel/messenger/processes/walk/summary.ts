import type { ProcessRun } from '#data';
import { btn, count, html, ic, openModal } from '#kit';
import { flowPW } from '../process.ts';
import { FLOW_BY } from '../processes.ts';
import { outcome } from '../screen/outcome.ts';

/** Tells at the end of a walk what has come of each step. */
export function summary({ flow, log }: ProcessRun): void {
  const { n, lanes, steps } = FLOW_BY[flow]!;
  const all = [
    count(steps.length, 'шаг', 'шага', 'шагов'),
    count(lanes.length, 'подразделение', 'подразделения', 'подразделений'),
  ];
  openModal({
    title: 'Процесс пройден',
    sub: n,
    body: html`<div class="launched">
        ${ic('okc', 48)}
        <h3>${all.join(', ')}</h3>
        <p>Каждый шаг выполнен в своей роли. Документы созданы по-настоящему — их можно открыть.</p>
      </div>
      <ol class="stack">${log.map(
        ([i, , made = '']) =>
          html`<li class="row"><span class="cnt">${i + 1}</span><div class="grow"><b>${steps[i].t}</b><p><small class="muted">${flowPW(steps[i])} · ${outcome(made)}</small></p></div></li>`,
      )}</ol>`,
    foot: btn('Готово', { cls: 'pri', a: 'closeModal' }),
  });
}
