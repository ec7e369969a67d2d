import { html, type Markup } from '#kit';

export const prices = (): Markup => html``;
