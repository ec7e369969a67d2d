import { html, type Markup } from '#kit';

export const needs = (): Markup => html``;
