import { html, place } from '#kit';

// The whole page, on its first screen.

place(document.body, html`<div id="app"></div>`);
await (await import('#page.ts')).whole;

const { port1, port2 } = new MessageChannel();

/** Until the next frame is drawn. */
export const drawn = (): Promise<void> =>
  new Promise((resolve) => {
    port1.onmessage = () => resolve();
    requestAnimationFrame(() => port2.postMessage(null));
  });

await drawn();
