import { swallowClicks } from './dispatch.ts';
import { KB_DROP } from './registry.ts';

/** How far the pointer moves before a press becomes a drag, and how near the edge of a board it scrolls. */
const START = 6;
const EDGE = 50;

/** Takes a card up: its copy follows the pointer, and the column beneath is marked. */
function lift(card: HTMLElement, board: HTMLElement, press: PointerEvent) {
  const from = card.getBoundingClientRect();
  const edges = board.getBoundingClientRect();
  const ghost = card.cloneNode(true) as HTMLElement;
  ghost.classList.add('kghost');
  ghost.style.width = `${from.width}px`;
  document.body.append(ghost);
  card.classList.add('dragging');
  let column: HTMLElement | null = null;

  const mark = (next: HTMLElement | null) => {
    if (next === column) return;
    column?.classList.remove('over');
    next?.classList.add('over');
    column = next;
  };
  return {
    move({ clientX: x, clientY: y }: PointerEvent): void {
      ghost.style.transform = `translate(${from.x + x - press.clientX}px, ${from.y + y - press.clientY}px) rotate(2deg)`;
      const below = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-col]');
      mark(below && board.contains(below) ? below : null);
      if (x > edges.right - EDGE) board.scrollLeft += 14;
      else if (x < edges.left + EDGE) board.scrollLeft -= 14;
    },
    /** Puts the card back and gives the column that it was held over. */
    end(): string | undefined {
      const target = column?.dataset.col;
      mark(null);
      ghost.remove();
      card.classList.remove('dragging');
      return target;
    },
  };
}

document.addEventListener('pointerdown', (press) => {
  const target = press.target as Element;
  const card = target.closest<HTMLElement>('.kcard[data-card]');
  const board = card?.closest<HTMLElement>('[data-kb]');
  if (!card || !board || press.button !== 0) return;
  const control = target.closest('button, a, input, select, textarea');
  if (control && control !== card && card.contains(control)) return;

  const home = card.closest<HTMLElement>('[data-col]')?.dataset.col;
  const watch = new AbortController();
  const { signal } = watch;
  let drag: ReturnType<typeof lift> | undefined;
  document.addEventListener(
    'pointermove',
    (event) => {
      if (!drag && Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) < START) return;
      drag ??= lift(card, board, press);
      drag.move(event);
    },
    { signal },
  );
  document.addEventListener(
    'pointerup',
    () => {
      watch.abort();
      if (!drag) return;
      const column = drag.end();
      swallowClicks(60);
      if (column && column !== home) KB_DROP[board.dataset.kb ?? '']?.(card.dataset.card ?? '', column);
    },
    { signal },
  );
  document.addEventListener(
    'pointercancel',
    () => {
      watch.abort();
      drag?.end();
    },
    { signal },
  );
});
