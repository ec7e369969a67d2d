import { html, type Markup } from '#kit';

export const taxes = (): Markup => html``;
