import { html, type Markup } from '#kit';
import { xView } from '#records';

export const certificates = (): Markup => html`${xView('rucert')}`;
