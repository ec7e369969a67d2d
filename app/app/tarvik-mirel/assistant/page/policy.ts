import { html, type Markup } from '#kit';
import { limits } from './limits.ts';
import { rules } from './rules.ts';

export const policy = (): Markup => html`<div class="grid">${rules()}${limits()}</div>`;
