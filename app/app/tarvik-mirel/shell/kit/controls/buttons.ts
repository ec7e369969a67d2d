import { type Data, data, html, type Markup, type Piece, plainText } from '../markup/html.ts';
import { ic, icIf } from '../markup/icons.ts';

export interface ButtonOptions {
  /** The looks: `pri`, `okfill`, `danger`, `dangerfill` or `ghost`, and the sizes `sm` and `xs`. */
  cls?: string;
  /** The action that a click runs, and its arguments. */
  a?: string;
  data?: Data;
  disabled?: boolean;
  /** Whether it is on, where each click turns it on or off. */
  pressed?: boolean;
  /** Any other attributes. */
  attrs?: Markup;
  title?: string;
  /** An icon in front of the label, and its size. */
  icon?: string;
  is?: number;
  /** An icon behind the label. */
  after?: string;
  /** What it is about, where others bear the same label: whoever hears it can't see what it stands beside. */
  about?: string;
  /** Enter in any field of its form presses it. */
  submit?: boolean;
}

/** The title would be read out as well where it isn't the name. */
const heard = (label: string, about: string): Markup => html` aria-label="${label}: ${about}" aria-description=""`;

const state = (disabled?: boolean, pressed?: boolean): Markup =>
  html`${disabled && html` disabled`}${pressed !== undefined && html` aria-pressed="${String(pressed)}"`}`;

export function btn(label: Piece, options: ButtonOptions = {}): Markup {
  const { cls = '', a, disabled, pressed, title, icon, is = 16, after, about, submit } = options;
  const use = html`${data({ a, ...options.data })}${title && html` title="${title}"`}${about && heard(plainText(label), about)}${state(disabled, pressed)} ${options.attrs}`;
  return html`<button type="${submit ? 'submit' : 'button'}" class="btn ${cls}${pressed && ' on'}"${use}>${icIf(icon, is)}${label !== '' && html`<span>${label}</span>`}${icIf(after, 14)}</button>`;
}

/** A link in running text. It wraps as the words around it do, where a button would stand as a block. */
export const textLink = (label: Piece, use: Data | undefined): Markup =>
  html`<span class="link" role="button" tabindex="0"${data(use)}>${label}</span>`;

export interface IconButtonOptions {
  /** The looks, `ghost` when none are named. */
  cls?: string;
  /** The size of the icon. */
  s?: number;
  data?: Data;
  disabled?: boolean;
  pressed?: boolean;
  attrs?: Markup;
  about?: string;
}

/** A button that is only an icon; its title says what it does. The action is a name, or one with its arguments. */
export function ibtn(icon: string, action: string | Data, title: string, options: IconButtonOptions = {}): Markup {
  const { cls = 'ghost', s = 18, disabled, pressed, about } = options;
  const use = html`${data({ ...(typeof action === 'string' ? { a: action } : action), ...options.data })}${state(disabled, pressed)} ${options.attrs}`;
  return html`<button type="button" class="btn icon ${cls}${pressed && ' on'}"${use} title="${title}"${about ? heard(title, about) : html` aria-label="${title}"`}>${ic(icon, s)}</button>`;
}
