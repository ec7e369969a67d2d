import { closeModal, closePop, type Modal, POP } from '#kit';
import type { Drag } from './gestures.ts';

/** So far down it closes when it is let go. */
const CLOSE = 72;

/** What lies above the phone's screen and comes up from its foot, but for forms, which are screens of their own. */
export const SHEET = '#phone:not([hidden]) ~ .shade > :is(.pop, .modal:not(.m-form))';

/**
 * The sheet that somebody would pull down here: a menu, or a dialog by what stands above its content. Not where they
 * type, and not where they scroll back to its beginning.
 */
export function sheetAt(target: Element): HTMLElement | undefined {
  const sheet = target.closest<HTMLElement>(SHEET);
  if (!sheet || target.closest('.modal > :not(header), input, textarea')) return;
  for (let el: Element | null = target; el && el !== sheet.parentElement; el = el.parentElement)
    if (el.scrollTop > 0) return;
  return sheet;
}

/** Pulls a sheet down. One in which something was typed asks before it closes. */
export function lower(sheet: HTMLElement): Drag {
  let down = 0;
  return {
    move(distance) {
      down = Math.max(0, distance);
      sheet.dataset.drag = '';
      sheet.style.translate = `0 ${down}px`;
    },
    end(isDone) {
      delete sheet.dataset.drag;
      sheet.style.translate = '';
      if (!isDone || down < CLOSE) return;
      if (POP?.el === sheet) closePop();
      else closeModal(false, sheet as Modal);
    },
  };
}
