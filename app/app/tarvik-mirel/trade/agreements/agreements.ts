import { html, type Markup } from '#kit';

export const agreements = (): Markup => html``;
