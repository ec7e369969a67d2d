import { fmx } from '../format/numbers.ts';
import { type Data, data, html, type Markup, type Piece, raw } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';
import { ibtn } from './buttons.ts';

/** The id of what stands below a control: its hint, or what is wrong with it. */
export const noteId = (id: string): string => `${id}-note`;

/** A control with its label above it and a hint below. Both belong to the first element in it that has an id. */
export function field(label: Piece, control: Markup, hint?: Piece, cls = ''): Markup {
  const id = / id="([^"]+)"/.exec(control.text)?.[1] ?? '';
  const described = raw(control.text.replace(` id="${id}"`, (own) => `${own} aria-describedby="${noteId(id)}"`));
  return html`<div class="field ${cls}"><label class="fl" for="${id}">${label}</label>${described}${
    hint && html`<span class="fh" id="${noteId(id)}">${hint}</span>`
  }</div>`;
}

export const inp = (id: string, placeholder = '', value: string | number = '', type = 'text', attrs?: Markup): Markup =>
  html`<input class="inp" id="${id}" name="${id}" type="${type}" placeholder="${placeholder}" value="${value}" ${attrs}>`;

/**
 * The search of a screen: the action in `data-in` hears every letter, "/" leads there, and the cross empties it.
 * `found` is how much there is while something is searched for, so that those who can't see it hear it.
 */
export const findHTML = (value: string, placeholder: string, use: Data, label = 'Поиск', found?: number): Markup =>
  html`<label class="find">
    ${ic('search')}
    <input class="inp" type="search" autocomplete="off" aria-label="${label}" placeholder="${placeholder}" value="${value}"${data(use)}>
    <kbd>/</kbd>
    ${ibtn('x', 'dropFind', 'Убрать поиск', { cls: 'ghost xs', s: 14, attrs: html`tabindex="-1"` })}
    <small class="heard" role="status">${found !== undefined && (found ? `Найдено: ${fmx(found)}` : 'Ничего не найдено')}</small>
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
