import { html, type Markup } from '#kit';
import { xView } from '#records';

export const adverts = (): Markup => html`${xView('ruad')}`;
