import { html, ibtn, type Markup } from '#kit';

/** So many hexadecimal digits that nobody can guess; an even number of them. */
export const randomHex = (digits: number): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(digits / 2)), (byte) => byte.toString(16).padStart(2, '0')).join('');

/** A key or password in a dialog, ready to be copied. It is nowhere else, so it is gone with the dialog. */
export const valueBox = (value: string): Markup =>
  html`<div class="note mute" style="align-items:center"><div><code>${value}</code></div>${ibtn('copy', 'copy', 'Скопировать', { cls: 'ghost xs', s: 16, data: { copy: value } })}</div>`;
