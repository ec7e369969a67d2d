import { type Data, data, html, type Markup } from './html.ts';
import { ic } from './icons.ts';
import type { Status } from './tones.ts';

/**
 * How far something has come on its way. With an action each step is a button, and carries its id in `data-v`; with `back`
 * only those that lie behind are.
 */
export function stepsHTML(
  label: string,
  steps: readonly Status[],
  current: string,
  action?: Data | false,
  back = false,
): Markup {
  const at = steps.findIndex(([id]) => id === current);
  return html`<ol class="steps" aria-label="${label}">${steps.map(([id, name], i) => {
    const text = html`${i < at && ic('check', 14)}<span>${name}</span>`;
    return html`<li class="${i < at && 'done'}"${i === at && html` aria-current="step"`}>${
      action && (!back || i < at)
        ? html`<button type="button"${data({ ...action, v: id })}${back && html` title="Вернуться к шагу «${name}»"`}>${text}</button>`
        : text
    }</li>`;
  })}</ol>`;
}
