import { html, type Markup } from '#kit';
import { xView } from '#records';

export const permits = (): Markup => html`${xView('rupermit')}`;
