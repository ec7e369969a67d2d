import { $, html, open, patch, phone, place, S } from '#kit';
import { curMod, curTab } from './modules.ts';

let shown = '';

/** Draws the current screen. With `keep`, the same screen is brought up to date without losing focus or scroll. */
export const renderView = open((keep = false): void => {
  const view = $('#view');
  const module = curMod();
  if (!view || !module) return;
  const tab = curTab(module);
  const page = html`<div class="page" data-page="${module.id}">${module.render(tab)}</div>`;
  const screen = `${module.id}.${tab}`;
  if (keep && shown === screen) patch(view, page);
  else {
    place(view, page);
    view.scrollTop = 0;
  }
  shown = screen;
  module.mount?.(view, tab);
});

/** Brings the current screen up to date. Every action that changes data on a screen ends with this. */
export function refresh(): void {
  if (phone.now && $('#mroot')) phone.now.mRender();
  else if (S.logged) renderView(true);
}
