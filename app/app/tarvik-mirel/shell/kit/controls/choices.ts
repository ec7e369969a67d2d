import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import { icIf } from '../markup/icons.ts';

/** A switch. Its `data` say what it does: `fn` names a callback, `t1` and `t0` are mere messages for on and off. */
export const sw = (on: boolean, action = 'sw', more?: Data, label?: string): Markup =>
  html`<button type="button" role="switch" aria-checked="${String(on)}" class="sw ${on && 'on'}"${
    label && html` aria-label="${label}"`
  }${data({ a: action, ...more })}></button>`;

/** One choice out of a few, all in sight. */
export const seg = (
  options: readonly (readonly [value: string | number, label: string, icon?: string])[],
  current: string | number | null | undefined,
  action: string,
  more?: Data,
): Markup =>
  html`<div class="seg" role="tablist">${options.map(([value, label, icon]) => {
    const on = String(value) === String(current);
    const use = data({ a: action, v: value, ...more });
    return html`<button type="button" role="tab" aria-selected="${String(on)}" class="${on && 'on'}"${use}>${icIf(icon, 14)}${label}</button>`;
  })}</div>`;

/** One choice out of many, as a filter: each chip runs the action, with its value in `data-v`. */
export const chips = (
  options: readonly (readonly [value: string | number, label: Piece])[],
  current: string | number | null | undefined,
  action: string,
): Markup =>
  html`<div class="chips">${options.map(([value, label]) => {
    const on = String(value) === String(current);
    return html`<button type="button" class="chip ${on && 'on'}" aria-pressed="${String(on)}"${data({ a: action, v: value })}>${label}</button>`;
  })}</div>`;

/** Parts of a page or dialog that take turns, the first of them first. All are there, so nothing typed is lost. */
export const panes = (parts: readonly (readonly [label: string, body: Piece])[]): Markup =>
  html`<div class="stack" data-ltabs>${seg(
    parts.map(([label], i) => [i, label]),
    0,
    'ltab',
  )}${parts.map(([, body], i) => html`<div class="stack" data-pane="${i}"${i > 0 && html` hidden`}>${body}</div>`)}</div>`;

/** Tabs: those of a module, named by its route, or any others, with the action that they run; `data-t` is the tab. */
export const tabsHTML = (
  items: readonly (readonly [id: string, label: string, count?: number | string | null])[],
  current: string,
  to: string | Data,
): Markup =>
  html`<div class="tabs" role="tablist">${items.map(([id, label, count]) => {
    const on = id === current;
    const use = data({ ...(typeof to === 'string' ? { a: 'go', r: to } : to), t: id });
    const badge = count != null && html`<span class="cnt">${count}</span>`;
    return html`<button type="button" role="tab" aria-selected="${String(on)}" class="tab ${on && 'on'}"${use}>${label}${badge}</button>`;
  })}</div>`;

/** Choices that each need a word of explanation: radio buttons of that name, the first of them chosen. */
export const optsHTML = (
  name: string,
  options: readonly (readonly [value: string, label: string, text: string, icon?: string])[],
): Markup =>
  html`<div class="opts" role="radiogroup">${options.map(
    ([value, label, text, icon], i) =>
      html`<label class="opt"><input type="radio" name="${name}" value="${value}"${i === 0 && html` checked`}>${icIf(icon)}<span><b>${label}</b><small>${text}</small></span></label>`,
  )}</div>`;
