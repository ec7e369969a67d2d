import { swallowClicks } from './dispatch.ts';
import { lift } from './kanban-lift.ts';
import { KB_DROP } from './registry.ts';

/** How far the mouse moves before a press becomes a drag, and how long a finger rests on a card before it lifts it. */
const START = 6;
const HOLD = 300;

document.addEventListener('pointerdown', (press) => {
  const target = press.target as Element;
  const card = target.closest<HTMLElement>('.kcard[data-card]');
  const board = card?.closest<HTMLElement>('[data-kb]');
  const byFinger = press.pointerType === 'touch';
  if (!card || !board || press.button !== 0 || (byFinger && !press.isPrimary)) return;
  const control = target.closest('button, a, input, select, textarea');
  if (control && control !== card && card.contains(control)) return;

  // Read now: while the card is in the air, the board may be drawn anew and its elements given to other cards.
  const { card: id = '' } = card.dataset;
  const { kb = '' } = board.dataset;
  const home = card.closest<HTMLElement>('[data-col]')?.dataset.col;
  const watch = new AbortController();
  const { signal } = watch;
  let drag: ReturnType<typeof lift> | undefined;
  const finish = ({ type }: PointerEvent) => {
    watch.abort();
    const column = drag?.end();
    if (!drag || type !== 'pointerup') return;
    // A finger that has only rested on the card presses it.
    if (byFinger && column === home) return;
    swallowClicks(60);
    if (column && column !== home) KB_DROP[kb]?.(id, column);
  };
  // The browser cancels it when a finger scrolls, and a second finger does too.
  for (const end of ['pointerup', 'pointercancel', 'pointerdown'] as const)
    document.addEventListener(end, finish, { signal });
  addEventListener(
    'keydown',
    (event) => {
      if (event.key !== 'Escape' || !drag) return;
      event.stopPropagation();
      watch.abort();
      drag.end();
      // Letting go of the mouse still clicks what lies beneath.
      if (!byFinger) addEventListener('pointerup', () => swallowClicks(60), { capture: true, once: true });
    },
    { capture: true, signal },
  );
  document.addEventListener(
    'pointermove',
    (event) => {
      if (!drag && (byFinger || Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) < START))
        return;
      drag ??= lift(card, board, press);
      drag.move(event);
    },
    { signal },
  );
  if (!byFinger) return;
  setTimeout(() => {
    if (!signal.aborted) drag = lift(card, board, press);
  }, HOLD);
  // While the card is in the air, the finger neither scrolls nor opens a menu.
  for (const type of ['touchmove', 'contextmenu'])
    card.addEventListener(
      type,
      (event) => {
        if (!drag) return;
        event.preventDefault();
        event.stopPropagation();
      },
      { signal, passive: false },
    );
});
