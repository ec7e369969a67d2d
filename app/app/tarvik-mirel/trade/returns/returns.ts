import { html, type Markup } from '#kit';

export const returns = (): Markup => html``;
