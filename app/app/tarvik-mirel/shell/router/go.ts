import { $, A, mobileOn, open, phone, S } from '#kit';
import { renderApp } from '../app.ts';
import { MODS } from './modules.ts';
import { renderView } from './view.ts';

/** Changes the screen. Everything that leads to another module or tab goes through this. */
export const go = open((route: string, tab?: string | null): void => {
  const target = MODS[route] ? route : 'dashboard';
  if (mobileOn()) {
    phone.now?.mGoModule(target);
    return;
  }
  S.route = target;
  S.tab = tab || null;
  S.sideOpen = false;
  history.replaceState(null, '', `#${target}${tab ? `.${tab}` : ''}`);
  if ($('#shell')) renderView();
  else renderApp();
});

A.go = (el) => go(el.dataset.r ?? '', el.dataset.t);
