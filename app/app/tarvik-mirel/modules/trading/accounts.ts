import { html, type Markup } from '#kit';

export const accounts = (): Markup => html``;
