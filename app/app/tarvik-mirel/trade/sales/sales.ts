import { html, type Markup } from '#kit';

export const sales = (): Markup => html``;
