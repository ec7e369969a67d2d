/*
 * Renders the rules and the spending limits together in one grid.
 */
import { html, type Markup } from '#kit';
import { limits } from '../agents/limits.ts';
import { rules } from '../agents/rules.ts';

export const policy = (): Markup => html`<div class="grid">${rules()}${limits()}</div>`;
