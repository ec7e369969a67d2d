import { html, type Markup } from '#kit';

export const terminal = (): Markup => html``;
