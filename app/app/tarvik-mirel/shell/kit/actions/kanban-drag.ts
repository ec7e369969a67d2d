import { swallowClicks } from './dispatch.ts';
import { KB_DROP } from './registry.ts';

/** How far the pointer moves before a press becomes a drag, and how near the edge of a board it scrolls. */
const START = 6;
const EDGE = 50;

/** Takes a card up: its copy follows the pointer, and the column beneath is marked. */
function lift(card: HTMLElement, board: HTMLElement, press: PointerEvent) {
  const from = card.getBoundingClientRect();
  const edges = board.getBoundingClientRect();
  // The page may be zoomed; the pointer's position is not.
  const zoom = card.currentCSSZoom;
  const ghost = card.cloneNode(true) as HTMLElement;
  ghost.classList.add('kghost');
  ghost.style.width = `${from.width / zoom}px`;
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
      const left = (from.x + x - press.clientX) / zoom;
      const top = (from.y + y - press.clientY) / zoom;
      ghost.style.transform = `translate(${left}px, ${top}px) rotate(2deg)`;
      const below = document.elementFromPoint(x, y)?.closest<HTMLElement>(`[data-kb="${board.dataset.kb}"] .kcol`);
      mark(below ?? null);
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
    if (!drag || type === 'pointercancel') return;
    swallowClicks(60);
    if (column && column !== home) KB_DROP[kb]?.(id, column);
  };
  document.addEventListener('pointerup', finish, { signal });
  document.addEventListener('pointercancel', finish, { signal });
  document.addEventListener(
    'pointermove',
    (event) => {
      if (!drag && Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) < START) return;
      drag ??= lift(card, board, press);
      drag.move(event);
    },
    { signal },
  );
});
