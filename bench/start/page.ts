const BEGIN = '<script>const began = performance.now()</script>';

/** Tells how long it took from the page's first script to its first drawn screen. */
export const END = `requestAnimationFrame(() => {
  scheduler.postTask(() => parent.postMessage(performance.now() - began), { priority: 'user-blocking' });
});`;

const built = await (await fetch('/built')).text();
const end = built.lastIndexOf('</script>');

/** The built page, which tells when it has drawn its first screen. */
export const PAGE = `${built.slice(0, end)};${END}${built.slice(end)}`.replace('<head>', `<head>${BEGIN}`);

/** Shows a page, at an address in it, and tells how long it took. */
export function load(page: string, address = ''): Promise<number> {
  const frame = document.createElement('iframe');
  frame.style = 'position:fixed;inset:0;width:100%;height:100%;border:0';
  frame.src = URL.createObjectURL(new Blob([page], { type: 'text/html' })) + address;
  document.body.replaceChildren(frame);
  return new Promise((resolve) => addEventListener('message', ({ data }) => resolve(data), { once: true }));
}
