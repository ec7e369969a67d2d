import { html, type Markup } from '#kit';
import { xView } from '#records';

export const staff = (): Markup => html`${xView('ruemp')}${xView('rusme')}`;
