/*
 * Shows the automation templates as cards and starts a new scheme from the chosen one. The button
 * hands on the template's name, which `A.wfOpen` puts on the canvas before it goes to the builder.
 */
import { WORKFLOW_TEMPLATES } from '#data';
import { A, count, html, ic, type Markup, monoTile, named, panel } from '#kit';
import { createButton, guard } from '#records';
import { showBuilder, wfLoad } from './scheme.ts';

export const templates = (): Markup =>
  html`<div class="cards" style="--min:280px">${WORKFLOW_TEMPLATES.map(({ n, icon, color, systems, steps }) =>
    panel(null, named(monoTile(ic(icon, 18), color, 40), n, systems), {
      foot: html`<span class="grow muted">${count(steps, 'шаг', 'шага', 'шагов')}</span>${createButton('workflow', 'Использовать', { icon: '', cls: 'sm', a: 'wfOpen', data: { n }, about: n })}`,
    }),
  )}</div>`;

A.wfOpen = ({ dataset: { n = '' } }) => {
  // This has to come first: `wfLoad` may save the draft that is on the canvas and then replaces
  // it.
  if (!guard('workflow', 'create')) return;
  // With neither an id nor a plan, the scheme belongs to no automation yet and begins with the
  // steps of `WF_TPL`.
  wfLoad({ n });
  showBuilder();
};
