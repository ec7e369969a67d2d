import { html, type Markup } from '#kit';

export const chatScreen = (): Markup => html``;

export function mountChat(_view: HTMLElement): void {}
