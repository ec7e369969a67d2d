import {
  $,
  A,
  APP,
  drawCharts,
  gcCharts,
  hideTT,
  html,
  type Markup,
  mobileOn,
  open,
  patch,
  phone,
  place,
  standing,
} from '#kit';
import { updDock } from '../dock/dock.ts';
import { engine } from '../engine.ts';
import { pulseStart } from '../pulse/loop.ts';
import { updNav } from '../sidebar/navigation.ts';
import { crumbsHTML } from '../top-bar/top-bar.ts';
import { uxErrHTML } from './error-screen.ts';
import { curMod, curTab, type Module } from './modules.ts';

/** The screen that the view holds: a module and its tab. */
let shown = '';

/** The button by which a person has come to a screen without a mouse. */
const CHOSEN = ':is(#side, #top) :focus-visible';

function screenHTML(module: Module, tab: string | null): Markup {
  try {
    return module.render(tab);
  } catch (error) {
    console.error('render', module.id, error);
    return uxErrHTML(module, error);
  }
}

/**
 * Puts a module's page into the view, with the bars above it, and tells the frame around it.
 * With `keep`, the same screen is brought up to date and nothing that the user is busy with is lost.
 */
export function showPage(module: Module, page: Markup, keep = false): void {
  const view = $('#view')!;
  const tab = curTab(module);
  const content = html`<div class="page" data-page="${module.id}">${engine.now?.bars()}${page}</div>`;
  const screen = `${module.id}.${tab}`;
  if (keep && screen === shown) patch(view, content);
  else {
    hideTT();
    const focused = document.activeElement as HTMLElement;
    const inside = view.contains(focused);
    // Before the new screen is there, this costs no measurement of it.
    if (view.firstChild) view.scrollTop = 0;
    place(view, content);
    if (inside) (standing(focused, view) ?? view).focus({ preventScroll: true });
    // Once the user has moved on, keys belong to the new screen, unless something around it is in use.
    else if (shown && (focused === document.body || (screen !== shown && focused.matches(CHOSEN))))
      view.focus({ preventScroll: true });
  }
  shown = screen;
  // The styles could find that out themselves, but then every change on the page would cost five times as much.
  view.classList.toggle('works', !!$('.list-detail', view));
  view.ariaLabel = module.name;
  document.title = `${module.name} · ${APP.name}`;
  if ($('#side [aria-current]')?.dataset.r !== module.id) updNav();
  patch($('#crumbs')!, crumbsHTML());
  updDock();
  drawCharts(view);
  gcCharts();
  pulseStart();
}

/** Draws the current screen. With `keep`, it only changes what differs. */
export const renderView = open((keep?: boolean): void => {
  const view = $('#view');
  const module = curMod();
  if (!view || !module) return;
  const tab = curTab(module);
  showPage(module, screenHTML(module, tab), keep);
  try {
    module.mount?.(view, tab);
  } catch (error) {
    console.error('mount', module.id, error);
  }
});

/** Brings the current screen up to date. Every action that changes data on a screen ends with this. */
export function refresh(): void {
  if (mobileOn()) phone.now?.mRender();
  else renderView(true);
}

A.uxRetry = refresh;
