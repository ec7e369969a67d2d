import { html, type Markup } from '#kit';

export const reports = (): Markup => html``;
