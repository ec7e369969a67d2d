import { $, clamp, keepUse } from '#kit';
import type { Drag } from './gestures.ts';

/** So far to the left it stays open, and so far to the right its first action runs. */
const OPEN = 56;
const RUN = 84;

/** How hard it is to pull a row to a side where there is nothing. */
const RESISTANCE = 0.15;

export function close(item: HTMLElement): void {
  delete item.dataset.open;
  item.style.removeProperty('--dx');
}

/** Moves a row aside, from above what can be done with its record. */
export function swipe(item: HTMLElement): Drag {
  const [left, right] = [$('.m-left', item), $('.m-right', item)];
  const width = right?.offsetWidth ?? 0;
  const from = 'open' in item.dataset ? -width : 0;
  let dx = 0;
  // It stays as it is while the list is brought up to date.
  keepUse(item);
  return {
    move(distance) {
      const to = from + distance;
      dx = clamp((to > 0 ? left : right) ? to : to * RESISTANCE, -190, 130);
      item.style.setProperty('--dx', `${dx}px`);
      item.dataset.drag = left && dx > RUN ? 'armed' : '';
    },
    end(isDone) {
      delete item.dataset.drag;
      close(item);
      if (isDone && right && dx < -OPEN) {
        item.dataset.open = '';
        item.style.setProperty('--dx', `${-width}px`);
      }
      // Once the row is back.
      if (isDone && left && dx > RUN) setTimeout(() => $('button', left)?.click(), 140);
    },
  };
}
