import { html, type Markup } from '#kit';

export const processes = (): Markup => html``;
