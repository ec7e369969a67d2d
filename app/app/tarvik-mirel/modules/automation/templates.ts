import { WORKFLOW_TEMPLATES } from '#data';
import { A, btn, count, html, ic, type Markup, monoTile, named, panel } from '#kit';
import { showBuilder, wfLoad } from './scheme.ts';

export const templates = (): Markup =>
  html`<div class="cards" style="--min:280px">${WORKFLOW_TEMPLATES.map(({ n, icon, color, systems, steps }) =>
    panel(null, named(monoTile(ic(icon, 18), color, 40), n, systems), {
      foot: html`<span class="grow muted">${count(steps, 'шаг', 'шага', 'шагов')}</span>${btn('Использовать', { cls: 'sm', a: 'wfOpen', data: { n }, about: n })}`,
    }),
  )}</div>`;

A.wfOpen = ({ dataset: { n = '' } }) => {
  wfLoad({ n });
  showBuilder();
};
