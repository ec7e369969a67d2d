import { html, type Markup } from '#kit';

export const personalData = (): Markup => html``;
