import { html, type Markup } from '#kit';
import { xView } from '#records';

export const imports = (): Markup => html`${xView('ruimp')}${xView('rufx')}`;
