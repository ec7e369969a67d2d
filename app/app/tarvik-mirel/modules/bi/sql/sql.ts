import { html, type Markup } from '#kit';

export const sql = (): Markup => html``;
