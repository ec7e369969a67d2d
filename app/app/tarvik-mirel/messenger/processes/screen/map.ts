import { html, type Markup } from '#kit';

export const map = (): Markup => html``;
