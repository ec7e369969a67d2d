import { html, type Markup } from '#kit';

export const settlements = (): Markup => html``;
