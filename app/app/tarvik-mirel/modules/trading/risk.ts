import { html, type Markup } from '#kit';

export const risk = (): Markup => html``;
