/*
 * Provides a bots view that renders as empty markup.
 */
import { html, type Markup } from '#kit';

export const bots = (): Markup => html``;
