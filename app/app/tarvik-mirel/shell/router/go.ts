import { $, A, mobileOn, open, phone, S } from '#kit';
import { closeAll, renderApp } from '../app.ts';
import { MODS } from './modules.ts';
import { renderSlowly, SLOW } from './slow-network.ts';
import { renderView } from './view.ts';

/** Sets where the desktop is, which shows that with its next drawing. The address says it, too. */
export function setPlace(route: string, tab?: string | null): void {
  S.route = route;
  S.tab = tab || null;
  try {
    history.replaceState(history.state, '', `#${route}${tab ? `.${tab}` : ''}`);
  } catch {} // A page shown inside another one may have no address of its own.
}

/** Changes the screen. Everything that leads to another module or tab goes through this. */
export const go = open((route: string, tab?: string | null): void => {
  const target = MODS[route] ? route : 'dashboard';
  if (mobileOn()) {
    phone.now?.mGoModule(target, tab);
    return;
  }
  setPlace(target, tab);
  closeAll();
  if (!$('#shell')) renderApp();
  else if (SLOW.on) renderSlowly();
  else renderView();
});

A.go = (el) => go(el.dataset.r ?? '', el.dataset.t);
