import { type Data, data, html, type Markup, type Piece } from './html.ts';
import { ic, icIf } from './icons.ts';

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

/** A control with its label above it and a hint below. */
export const field = (label: Piece, control: Markup, hint?: Piece, cls = ''): Markup =>
  html`<label class="field ${cls}"><span class="fl">${label}</span>${control}${hint && html`<span class="fh">${hint}</span>`}</label>`;

export const inp = (id: string, placeholder = '', value: string | number = '', type = 'text', attrs?: Markup): Markup =>
  html`<input class="inp" id="${id}" name="${id}" type="${type}" placeholder="${placeholder}" value="${value}" ${attrs}>`;

/** The search of a screen: the action in `data-in` hears every letter, and "/" leads there. */
export const findHTML = (value: string, placeholder: string, use: Data, label = 'Поиск'): Markup =>
  html`<label class="find">
    ${ic('search')}
    <input class="inp" type="search" autocomplete="off" aria-label="${label}" placeholder="${placeholder}" value="${value}"${data(use)}>
    <kbd>/</kbd>
  </label>`;

/** What a select offers: a value and its label, or a text that is both. */
export type Option = string | number | readonly [value: string | number, label: string, ...unknown[]];

export const sel = (id: string, options: readonly Option[], value?: string | number | null, attrs?: Markup): Markup =>
  html`<select class="sel" id="${id}" name="${id}" ${attrs}>${options.map((option) => {
    const [key, label] = typeof option === 'object' ? option : [option, option];
    return html`<option value="${key}"${String(key) === String(value) && html` selected`}>${label}</option>`;
  })}</select>`;

/** Choices that each need a word of explanation: radio buttons of that name, the first of them chosen. */
export const optsHTML = (
  name: string,
  options: readonly (readonly [value: string, label: string, text: string, icon?: string])[],
): Markup =>
  html`<div class="opts" role="radiogroup">${options.map(
    ([value, label, text, icon], i) =>
      html`<label class="opt"><input type="radio" name="${name}" value="${value}"${i === 0 && html` checked`}>${icIf(icon)}<span><b>${label}</b><small>${text}</small></span></label>`,
  )}</div>`;

export const txa = (id: string, placeholder = '', value = '', rows = 3, attrs?: Markup): Markup =>
  html`<textarea class="inp txa" id="${id}" name="${id}" style="--rows:${rows}" placeholder="${placeholder}" ${attrs}>
${value}</textarea>`;

/** A line of settings: what is set, what that means, and the control. */
export const setting = (title: string, text: string, control: Piece): Markup =>
  html`<div class="setting"><div class="grow"><b>${title}</b><p>${text}</p></div>${control}</div>`;
