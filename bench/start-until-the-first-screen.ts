// From the page's first script to its first drawn screen, against the browser drawing the finished screen as a page
// without scripts, in the same styles.

const BEGIN = '<script>const began = performance.now()</script>';
const END = `;requestAnimationFrame(() => {
  scheduler.postTask(() => parent.postMessage(performance.now() - began), { priority: 'user-blocking' });
});</script>`;

/** Shows a page and tells how long it took. */
function load(page: string): Promise<number> {
  const frame = document.createElement('iframe');
  frame.style = 'position:fixed;inset:0;width:100%;height:100%;border:0';
  frame.src = URL.createObjectURL(new Blob([page], { type: 'text/html' }));
  document.body.replaceChildren(frame);
  return new Promise((resolve) => addEventListener('message', ({ data }) => resolve(data), { once: true }));
}

const built = await (await fetch('/built')).text();
const page = built.replace('</script>', () => END).replace('<head>', `<head>${BEGIN}`);

await load(page);
const { documentElement } = frames[0].document;
documentElement.querySelector('[type=module]')!.remove();
const finished = `<!doctype html>${documentElement.outerHTML}<script>${END}`;

export const ours = () => load(page);
export const plain = () => load(finished);
