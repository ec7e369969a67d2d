/**
 * Keeps the second half of a double click from what has come beneath the pointer after the first, where it would press
 * something else or take the focus away. `again` runs in its place.
 */
export function dropSecondClick(again?: () => void): void {
  const watch = new AbortController();
  for (const half of ['mousedown', 'click'] as const)
    addEventListener(
      half,
      (event) => {
        if (event.detail === 1) watch.abort();
        if (event.detail < 2) return;
        event.preventDefault();
        event.stopPropagation();
        if (half === 'click') again?.();
      },
      { capture: true, signal: watch.signal },
    );
}
