/*
 * Gives an empty piece of markup, whatever the state is.
 */
import { html, type Markup } from '#kit';

export const dashboards = (): Markup => html``;
