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

/** Enter that follows another within so many milliseconds, or is still held, has been pressed once too often. */
const TWICE = 400;

/** When the last key was pressed, and whether it was Enter, which is still held. */
let pressed = 0;
let isEntering = false;

let dropsEnter = false;

addEventListener(
  'keydown',
  (event) => {
    isEntering = event.key === 'Enter';
    dropsEnter &&= isEntering && (event.repeat || event.timeStamp - pressed < TWICE);
    pressed = event.timeStamp;
    if (!dropsEnter) return;
    event.preventDefault();
    event.stopPropagation();
  },
  true,
);

addEventListener(
  'keyup',
  () => {
    isEntering = false;
  },
  true,
);

/**
 * The same for Enter as well, where something else has got the focus: pressed twice, it would answer a question that
 * nobody has read.
 */
export function dropSecondPress(): void {
  dropSecondClick();
  dropsEnter = isEntering;
}
