import { html, type Markup } from '#kit';

export const runs = (): Markup => html``;
