import { $$, type Markup, mobileOn, place } from '#kit';

/**
 * Whether somebody is still there: the pointer anywhere in the queue, or the keyboard at this request. A finger leaves no
 * pointer behind, so on the phone nobody waits for that.
 */
const isNear = (row: HTMLElement): boolean => row.matches(':focus-visible') || (!mobileOn() && !!row.parentElement?.matches(':hover'));

/** So long it stays at least, in milliseconds: who presses twice does so within that time. */
const STAYS = 400;

/** Lets the rest of the queue close up. */
async function closeUp(row: HTMLElement): Promise<void> {
  row.classList.add('gone');
  await Promise.allSettled(row.getAnimations().map(({ finished }) => finished));
  row.remove();
}

/**
 * Shows in the queues what became of a request, before they are drawn without it. It keeps its place until the pointer or
 * the keyboard has left, so that pressing twice never decides on the next one.
 */
export function retire(id: string, said: Markup): void {
  for (const row of $$(`.appr[data-id="${id}"]`)) {
    const hadFocus = row.contains(document.activeElement);
    for (const part of row.children as HTMLCollectionOf<HTMLElement>) {
      part.inert = !part.matches('.row');
      if (part.inert) continue;
      part.style.minHeight = `${part.offsetHeight}px`;
      place(part, said);
    }
    row.dataset.guest = '';
    row.tabIndex = -1;
    if (hadFocus) row.focus({ preventScroll: true });

    const watch = new AbortController();
    const look = () => {
      if (isNear(row)) return;
      watch.abort();
      // One that waits again has been drawn anew.
      if ('guest' in row.dataset) void closeUp(row);
    };
    setTimeout(() => {
      row.parentElement?.addEventListener('mouseleave', look, { signal: watch.signal });
      row.addEventListener('focusout', look, { signal: watch.signal });
      // Who has decided in a dialog may be far from the queue.
      look();
    }, STAYS);
  }
}
