/*
 * Plays taps with synthetic pointer events on two buttons, the first of which calls
 * `dropSecondClick` in its click handler. Whether the second button then hears its click depends
 * on how far apart the taps land.
 */
import { expect, test, vi } from 'vitest';
import { dropSecondClick, element, html } from '#kit';

/** A tap on a phone that doesn't count them. */
function tap(el: HTMLElement, x = 10): void {
  const finger = { bubbles: true, pointerType: 'touch', clientX: x, clientY: 10, detail: 1 };
  for (const type of ['pointerdown', 'click']) el.dispatchEvent(new PointerEvent(type, finger));
}

test('the second of two quick taps presses nothing that has come beneath the finger, a tap elsewhere does', () => {
  document.body.replaceChildren(element(html`<div><button>1</button><button>2</button></div>`));
  const [first, second] = document.querySelectorAll('button');
  const pressed = vi.fn();
  first.addEventListener('click', () => dropSecondClick());
  second.addEventListener('click', pressed);
  tap(first);
  // Same spot as the first tap, x = 10, so this click is swallowed.
  tap(second);
  expect(pressed).not.toHaveBeenCalled();
  tap(first, 200);
  // 100 pixels away from the tap before it, so this one counts.
  tap(second, 300);
  expect(pressed).toHaveBeenCalledOnce();
});
