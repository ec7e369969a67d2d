/**
 * Keeps the second half of a double click from what has come beneath the pointer after the first, until `signal` ends
 * that. `again` runs in its place.
 */
export function dropSecondClick(again: () => void, signal: AbortSignal): void {
  let pressed = false;
  for (const half of ['mousedown', 'click'] as const)
    addEventListener(
      half,
      (event) => {
        pressed ||= event.detail === 1;
        if (pressed || event.detail < 2) return;
        event.preventDefault();
        event.stopPropagation();
        if (half === 'click') again();
      },
      { capture: true, signal },
    );
}
