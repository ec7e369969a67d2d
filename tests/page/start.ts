import { S, type State } from '#kit';
import { closeAll, renderApp } from '#shell';

/** Puts a fresh page into the window, signed in and at a module. `state` is what else a test wants to find there. */
export function start(route: string, state: Partial<State> = {}): void {
  closeAll();
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route, tab: null, biz: 'all', logged: true, ...state });
  renderApp();
}
