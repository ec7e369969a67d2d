const BEGIN = '<head><script>const began = performance.now()</script>';

/** Tells how long it took from the page's first script to its first drawn screen. */
const END = `requestAnimationFrame(() => {
  scheduler.postTask(() => parent.postMessage(performance.now() - began), { priority: 'user-blocking' });
});`;

const WATCH = `<script>new MutationObserver((_, observer) => {
  if (!document.querySelector('#view > .page')) return;
  observer.disconnect();
  ${END}
}).observe(document, { childList: true, subtree: true })</script>`;

/** The built page, which tells when it has drawn its first screen. */
export const PAGE = (await (await fetch('/built')).text()).replace('<head>', BEGIN + WATCH);

/** A page without scripts, which tells the same. */
export function finished({ documentElement }: Document): string {
  for (const script of documentElement.querySelectorAll('script')) script.remove();
  return `<!doctype html>${documentElement.outerHTML.replace('<head>', BEGIN)}<script>${END}</script>`;
}

/** Shows a page, at an address in it, and tells how long it took. */
export function load(page: string, address = ''): Promise<number> {
  const frame = document.createElement('iframe');
  frame.style = 'position:fixed;inset:0;width:100%;height:100%;border:0';
  // The first character tells the encoding, as in the built file. Reading that as text has taken it away.
  frame.src = URL.createObjectURL(new Blob(['\uFEFF', page], { type: 'text/html' })) + address;
  document.body.replaceChildren(frame);
  return new Promise((resolve) => addEventListener('message', ({ data }) => resolve(data), { once: true }));
}
