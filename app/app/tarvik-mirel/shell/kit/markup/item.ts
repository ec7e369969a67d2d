import { type Data, data, html, type Markup, type Piece } from './html.ts';

/** A line of a list. It is a button when it has an action, and plain text otherwise. */
export const item = (inside: Piece, action?: Data, cls = ''): Markup =>
  action
    ? html`<button type="button" class="item ${cls}"${data(action)}>${inside}</button>`
    : html`<div class="item ${cls}">${inside}</div>`;
