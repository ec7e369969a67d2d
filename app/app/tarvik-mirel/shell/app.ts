import { $, html, open, place } from '#kit';
import { renderView } from './router/view.ts';

/** Draws the whole page: the shell, the phone frame or the sign-in screen. */
export const renderApp = open((): void => {
  place($('#app')!, html`<div id="shell"><main id="view" tabindex="-1"></main></div>`);
  renderView();
});
