import { $, $$, run, swallowClicks } from '#kit';
import { pull } from './pull.ts';
import { lower, SHEET, sheetAt } from './sheet.ts';
import { close, swipe } from './swipe.ts';

/** What a finger or the mouse moves in a list, or above it. */
export interface Drag {
  /** How far it has gone by now, in pixels of the phone. */
  move(distance: number): void;
  /** It has been let go, or else taken away: by the browser, or for a second finger. */
  end(isDone: boolean): void;
}

/** How far a press goes before it is a drag, in pixels, and how long it rests on a row before it asks for more. */
const START = 9;
const HOLD = 520;

/** Whether the finger that is down moves something here: then it neither scrolls nor presses. */
let isTaken = false;

/** The mouse moves here what the browser scrolls by a finger. */
const scroll = (el: Element, side: 'scrollLeft' | 'scrollTop'): Drag => {
  const from = el[side];
  return {
    move(distance) {
      el[side] = from - distance;
    },
    end() {},
  };
};

const keep = (event: Event): void => {
  if (isTaken && event.cancelable) event.preventDefault();
};

/**
 * The browser only waits for what has listened before the finger came, or a quick one scrolls already. So each list and
 * each sheet listens from its beginning, and no other screen does.
 */
document.addEventListener('animationstart', ({ animationName, target }) => {
  if (animationName !== 'list-begins' && !(target as Element).matches(SHEET)) return;
  for (const type of ['touchmove', 'touchend']) target!.addEventListener(type, keep, { passive: false });
});

/** After a busy moment the page hears only with its next frame that the finger has moved on long ago. */
const afterInput = (run: () => void) => requestAnimationFrame(() => requestAnimationFrame(run));

/** The row at which something happens, unless people are choosing rows there. */
const rowAt = (target: EventTarget | null) => (target as Element).closest<HTMLElement>('.m-row:not(.selecting *)');

document.addEventListener('pointerdown', (press) => {
  const target = press.target as Element;
  for (const item of $$('.m-item[data-open]')) if (!item.contains(target)) close(item);
  if (!press.isPrimary) return;
  isTaken = false;
  const sheet = sheetAt(target);
  const list = target.closest('#phone .m-body');
  const place = sheet ?? list;
  if (!place || press.button !== 0) return;

  const row = rowAt(target);
  const item = row?.closest<HTMLElement>('.m-item');
  const line = list && !target.closest('input, textarea') && $('.m-pull', list);
  const isFirst = line && list.scrollTop <= 0 && !line.dataset.state;
  const scale = place.currentCSSZoom;
  // A finger begins to scroll after a distance on the glass, whatever the size of what is below it.
  const start = START / Math.max(1, scale);
  let drag: Drag | undefined;
  let isAcross = false;
  const watch = new AbortController();
  const { signal } = watch;

  const take = (what: Drag) => {
    drag = what;
    isTaken = true;
  };
  const finish = ({ type }: PointerEvent) => {
    watch.abort();
    const isDone = type === 'pointerup';
    // A tap on a row that stands open closes it.
    if (!drag && isDone && item && 'open' in item.dataset) take({ move() {}, end: () => close(item) });
    if (!drag) return;
    drag.end(isDone);
    if (press.pointerType !== 'touch') swallowClicks(60);
  };
  for (const end of ['pointerup', 'pointercancel', 'pointerdown'] as const)
    document.addEventListener(end, finish, { signal });

  document.addEventListener(
    'pointermove',
    ({ clientX, clientY }) => {
      const x = (clientX - press.clientX) / scale;
      const y = (clientY - press.clientY) / scale;
      if (!drag) {
        isAcross = Math.abs(x) > start && Math.abs(x) > 1.2 * Math.abs(y);
        if (!isAcross && Math.abs(y) <= start) return;
        if (isAcross && item) take(swipe(item));
        else if (!isAcross && y > 0 && sheet) take(lower(sheet));
        else if (!isAcross && y > 0 && isFirst) take(pull(line));
        else {
          // The browser scrolls, up and down or what lies across.
          const held = press.pointerType === 'mouse' && (isAcross ? target.closest('.strip') : line && list);
          if (!held) return watch.abort();
          take(scroll(held, isAcross ? 'scrollLeft' : 'scrollTop'));
        }
      }
      drag?.move(isAcross ? x : y);
    },
    { signal },
  );

  if (!row) return;
  const ask = () => {
    if (drag || signal.aborted) return;
    take({ move() {}, end() {} });
    if (navigator.userActivation.hasBeenActive) navigator.vibrate?.(12);
    row.animate({ background: 'var(--accent-soft)', offset: 0 }, 320);
    run('mxMore', row);
  };
  const hold = setTimeout(() => afterInput(ask), HOLD);
  // Whoever stops a moving list goes on reading. The browser lets nobody keep a finger from that.
  document.addEventListener('touchstart', ({ cancelable }) => cancelable || clearTimeout(hold), { signal });
});

/** A right click asks for more, too. Some phones take a finger that rests for one, and would mark the text below it. */
document.addEventListener(
  'contextmenu',
  (event) => {
    const target = event.target as Element;
    if (!target.closest('#phone .m-row')) return;
    event.preventDefault();
    event.stopPropagation();
    const row = (event as PointerEvent).pointerType !== 'touch' && rowAt(target);
    if (row) run('mxMore', row);
  },
  true,
);
