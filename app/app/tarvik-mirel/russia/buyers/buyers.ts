import { html, type Markup } from '#kit';

export const buyers = (): Markup => html``;
