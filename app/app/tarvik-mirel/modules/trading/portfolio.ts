import { html, type Markup } from '#kit';

export const portfolio = (): Markup => html``;
