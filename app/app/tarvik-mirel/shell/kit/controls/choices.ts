import { counter } from '../markup/badges.ts';
import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import { icIf } from '../markup/icons.ts';

/** A switch. Its `data` say what it does: `fn` names a callback, `t1` and `t0` are mere messages for on and off. */
export const sw = (on: boolean, action = 'sw', more?: Data, label?: string): Markup =>
  html`<button type="button" role="switch" aria-checked="${String(on)}" class="sw ${on && 'on'}"${
    label && html` aria-label="${label}"`
  }${data({ a: action, ...more })}></button>`;

/**
 * The attributes of a button that is one of several of which one is chosen: a tab, or a value as a radio button.
 * The chosen one alone is a stop for Tab, from which the arrows choose the others.
 */
const oneOf = (role: 'tab' | 'radio', on: boolean, isStop = on): Markup =>
  html`role="${role}" ${role === 'tab' ? 'aria-selected' : 'aria-checked'}="${String(on)}" tabindex="${isStop ? 0 : -1}"`;

type Segment = readonly [value: string | number, label: string, icon?: string];

function segments(
  role: 'tab' | 'radio',
  options: readonly Segment[],
  current: unknown,
  use: Data,
  label?: string,
): Markup {
  const isNow = ([value]: Segment) => String(value) === String(current);
  const isOpen = !options.some(isNow);
  return html`<div class="seg" role="${role === 'tab' ? 'tablist' : 'radiogroup'}"${label && html` aria-label="${label}"`}>${options.map(
    (option) => {
      const [v, label, icon] = option;
      const on = isNow(option);
      return html`<button type="button" ${oneOf(role, on, on || isOpen)} class="${on && 'on'}"${data({ ...use, v })}>${icIf(icon, 14)}${label}</button>`;
    },
  )}</div>`;
}

/** One choice out of a few, all in sight. The label tells screen readers what is chosen. */
export const seg = (
  options: readonly Segment[],
  current: string | number | null | undefined,
  action: string,
  more?: Data,
  label?: string,
): Markup => segments('radio', options, current, { a: action, ...more }, label);

/** Something that is chosen or not, as a filter. */
export const chip = (label: Piece, on: boolean, use: Data): Markup =>
  html`<button type="button" class="chip ${on && 'on'}" aria-pressed="${String(on)}"${data(use)}>${label}</button>`;

/** One choice out of many, as a filter, in one line: each chip runs the action, with its value in `data-v`. */
export const chips = (
  options: readonly (readonly [value: string | number, label: Piece])[],
  current: string | number | null | undefined,
  action: string,
): Markup =>
  html`<div class="chips strip">${options.map(([v, label]) =>
    chip(label, String(v) === String(current), { a: action, v }),
  )}</div>`;

/** Any of a few values as tick boxes, the first of them or those that are named chosen at first. */
export const anyOf = (
  label: string,
  options: readonly (readonly [value: string, label: string])[],
  chosen: number | readonly string[],
): Markup =>
  html`<div class="chips" role="group" aria-label="${label}">${options.map(([value, text], i) => {
    const on = typeof chosen === 'number' ? i < chosen : chosen.includes(value);
    return html`<label class="chip"><input type="checkbox" name="${label}" value="${value}"${on && html` checked`}>${text}</label>`;
  })}</div>`;

/** Parts of a page or dialog that take turns, the first of them first. All are there, so nothing typed is lost. */
export const panes = (parts: readonly (readonly [label: string, body: Piece])[]): Markup =>
  html`<div class="stack" data-ltabs>${segments(
    'tab',
    parts.map(([label], i) => [i, label]),
    0,
    { a: 'ltab' },
  )}${parts.map(
    ([label, body], i) =>
      html`<div class="stack" role="tabpanel" aria-label="${label}" data-pane="${i}"${i > 0 && html` hidden`}>${body}</div>`,
  )}</div>`;

/**
 * Tabs: those of a module, named by its route, or any others, with the action that they run; `data-t` is the tab.
 * `pane` is the id of what they change, an element with the role `tabpanel`.
 */
export const tabsHTML = (
  items: readonly (readonly [id: string, label: string, count?: number | string | null])[],
  current: string,
  to: string | Data,
  pane?: string,
): Markup =>
  html`<div class="tabs strip" role="tablist">${items.map(([id, label, count]) => {
    const on = id === current;
    const use = data({ ...(typeof to === 'string' ? { a: 'go', r: to } : to), t: id });
    const badge = count != null && counter(count);
    return html`<button type="button" ${oneOf('tab', on)} class="tab ${on && 'on'}"${on && pane && html` aria-controls="${pane}"`}${use}>${label}${badge}</button>`;
  })}</div>`;

/** Choices that each need a word of explanation: radio buttons of that name, the first of them chosen if none is named. */
export const optsHTML = (
  name: string,
  options: readonly (readonly [value: string, label: string, text: string, icon?: string])[],
  chosen = options[0][0],
): Markup =>
  html`<div class="opts" role="radiogroup">${options.map(
    ([value, label, text, icon]) =>
      html`<label class="opt"><input type="radio" name="${name}" value="${value}"${value === chosen && html` checked`}>${icIf(icon)}<span><b>${label}</b><small>${text}</small></span></label>`,
  )}</div>`;
