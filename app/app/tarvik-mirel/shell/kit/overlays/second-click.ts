/** Presses that follow each other within so many milliseconds belong together, if fingers at about the same place. */
const TWICE = 400;
const NEAR = 24;

/** When and where something was pressed last. */
let before: Pick<MouseEvent, 'timeStamp' | 'clientX' | 'clientY'> | undefined;
let isAgain = false;

// Some phones count no taps.
addEventListener(
  'pointerdown',
  ({ pointerType, timeStamp, clientX, clientY }) => {
    const isSoon = !!before && timeStamp - before.timeStamp < TWICE;
    isAgain =
      pointerType === 'touch' && isSoon && Math.hypot(clientX - before!.clientX, clientY - before!.clientY) < NEAR;
  },
  true,
);
addEventListener(
  'click',
  ({ timeStamp, clientX, clientY }) => {
    before = { timeStamp, clientX, clientY };
  },
  true,
);

/** Whether a click, or the press before it, is the second half of a double one. Keys and code click with no detail. */
export const isSecond = ({ detail }: MouseEvent): boolean => detail > 1 || (detail === 1 && isAgain);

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
        if (!isSecond(event)) {
          if (event.detail) watch.abort();
          return;
        }
        event.preventDefault();
        event.stopPropagation();
        if (half === 'click') again?.();
      },
      { capture: true, signal: watch.signal },
    );
}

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
