/** The cut text around an element: one that ends in dots, after a line or after several. */
function cutAround(el: Element | null): HTMLElement | undefined {
  for (; el instanceof HTMLElement && !el.title; el = el.parentElement) {
    if (el.scrollWidth <= el.clientWidth && el.scrollHeight <= el.clientHeight) continue;
    const { textOverflow, webkitLineClamp } = getComputedStyle(el);
    if (textOverflow === 'ellipsis' || webkitLineClamp !== 'none') return el;
  }
}

let pointed: HTMLElement | undefined;

/**
 * Pointing at a cut text shows it whole, above what the title of its button says. Its own title goes with the pointer,
 * so that it never tells of a text that stood there before.
 */
document.addEventListener('pointerover', ({ target }) => {
  pointed?.removeAttribute('title');
  pointed = cutAround(target as Element);
  if (!pointed) return;
  // biome-ignore lint/performance/useDomNodeTextContent: what stands on lines of its own doesn't run together.
  const { innerText, type, value } = pointed as HTMLInputElement;
  const text = (type !== 'password' && value) || innerText.trim();
  const { title = text } = pointed.closest<HTMLElement>('[title]') ?? {};
  pointed.title = title === text ? text : `${text}\n${title}`;
});
