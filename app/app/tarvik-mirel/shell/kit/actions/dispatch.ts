import { closePop, POP } from '../overlays/popover.ts';
import { A } from './registry.ts';

let deafUntil = 0;

/** Lets no click through for a moment, so that letting go after a drag doesn't press what lies beneath. */
export function swallowClicks(ms: number): void {
  deafUntil = performance.now() + ms;
}

/** Runs the action that the element names in this attribute. A failure stays inside it. */
function dispatch(event: Event, key: 'a' | 'ch' | 'in', el: HTMLElement): void {
  const name = el.dataset[key] ?? '';
  try {
    A[name]?.(el, event);
  } catch (error) {
    console.error('action', name, error);
  }
}

const nearest = (event: Event, selector: string) => (event.target as Element).closest<HTMLElement>(selector);

document.addEventListener('click', (event) => {
  if (performance.now() < deafUntil) {
    event.preventDefault();
    event.stopPropagation();
    return;
  }
  const el = nearest(event, '[data-a]');
  if (!el?.dataset.a || !A[el.dataset.a]) return;
  // Tick boxes still change, while links and submit buttons do what the action says and nothing else.
  if (!(el instanceof HTMLInputElement)) event.preventDefault();
  // A second click on the button that has opened a popover closes it.
  if (el instanceof HTMLButtonElement && POP?.anchor === el) return closePop();
  const inPop = POP?.el.contains(el);
  dispatch(event, 'a', el);
  if (inPop && !el.dataset.keep && POP?.el.contains(el)) closePop();
});

for (const [type, key] of [
  ['change', 'ch'],
  ['input', 'in'],
] as const) {
  document.addEventListener(type, (event) => {
    const el = nearest(event, `[data-${key}]`);
    if (el) dispatch(event, key, el);
  });
}

/** Enter and Space press a row, a card or a table head with an action as they press a button. */
document.addEventListener('keydown', (event) => {
  const el = event.target;
  if (!(el instanceof HTMLElement) || (event.key !== 'Enter' && event.key !== ' ')) return;
  if (!el.matches('[data-a][tabindex]:not(button, a, input, select, textarea)')) return;
  event.preventDefault();
  el.click();
});
