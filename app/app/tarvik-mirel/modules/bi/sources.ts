import { html, type Markup } from '#kit';

export const sources = (): Markup => html``;
