import { html, type Markup } from '#kit';

export const promotions = (): Markup => html``;
