import { html, type Markup } from '#kit';
import { xView } from '#records';

export const companies = (): Markup => html`${xView('rulegal')}`;
