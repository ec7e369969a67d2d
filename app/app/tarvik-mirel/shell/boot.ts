import { renderApp } from './app.ts';
import { liveTick } from './live/tick.ts';

/** Starts the page, once, after every section has registered. */
export function boot(): void {
  renderApp();
  setInterval(liveTick, 1600);
}
