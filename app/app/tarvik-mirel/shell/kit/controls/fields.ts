import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';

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

export const txa = (id: string, placeholder = '', value = '', rows = 3, attrs?: Markup): Markup =>
  html`<textarea class="inp txa" id="${id}" name="${id}" style="--rows:${rows}" placeholder="${placeholder}" ${attrs}>
${value}</textarea>`;

/** A line of settings: what is set, what that means where it needs to be said, and the control. */
export const setting = (title: string, text: string, control: Piece): Markup =>
  html`<div class="setting"><div class="grow"><b>${title}</b>${text && html`<p>${text}</p>`}</div>${control}</div>`;
