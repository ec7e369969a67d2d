import { $, A, mobileOn, open, phone, S } from '#kit';
import { closeAll, renderApp } from '../app.ts';
import { MODS } from './modules.ts';
import { renderSlowly, SLOW } from './slow-network.ts';
import { renderView } from './view.ts';

/** Changes the screen. Everything that leads to another module or tab goes through this. */
export const go = open((route: string, tab?: string | null): void => {
  const target = MODS[route] ? route : 'dashboard';
  if (mobileOn()) {
    phone.now?.mGoModule(target, tab);
    return;
  }
  S.route = target;
  S.tab = tab || null;
  closeAll();
  try {
    history.replaceState(null, '', `#${target}${tab ? `.${tab}` : ''}`);
  } catch {} // A page shown inside another one may have no address of its own.
  if (!$('#shell')) renderApp();
  else if (SLOW.on) renderSlowly();
  else renderView();
});

A.go = (el) => go(el.dataset.r ?? '', el.dataset.t);
