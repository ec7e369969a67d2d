/** How near its edge a board scrolls by itself, and how fast, in pixels a millisecond. */
const EDGE = 50;
const SPEED = 0.7;

/** Takes a card up: its copy follows the pointer, and the column beneath is marked. */
export function lift(card: HTMLElement, board: HTMLElement, press: PointerEvent) {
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
  let { clientX: x, clientY: y } = press;

  const mark = (next: HTMLElement | null) => {
    if (next === column) return;
    column?.classList.remove('over');
    next?.classList.add('over');
    column = next;
  };
  /** Also where a message lies over the board. */
  const columnAt = (left: number) =>
    document
      .elementsFromPoint(left, y)
      .find((el): el is HTMLElement => el.matches(`[data-kb="${board.dataset.kb}"] .kcol`));
  /** Between two columns and at the edge where the board scrolls, the one beside the pointer counts. */
  const aim = () => mark(columnAt(x) ?? columnAt(x - EDGE) ?? columnAt(x + EDGE) ?? null);
  const move = (event: PointerEvent) => {
    ({ clientX: x, clientY: y } = event);
    const left = (from.x + x - press.clientX) / zoom;
    const top = (from.y + y - press.clientY) / zoom;
    ghost.style.transform = `translate(${left}px, ${top}px) rotate(2deg)`;
    aim();
  };
  move(press);

  let before = performance.now();
  /** Also while the pointer rests, but never away from where it has been taken. */
  const scroll = (now: number) => {
    const on = x > Math.max(edges.right - EDGE, press.clientX);
    const back = x < Math.min(edges.left + EDGE, press.clientX);
    if (on || back) {
      board.scrollLeft += (on ? SPEED : -SPEED) * (now - before);
      aim();
    }
    before = now;
    frame = requestAnimationFrame(scroll);
  };
  let frame = requestAnimationFrame(scroll);

  return {
    move,
    /** Puts the card back and gives the column that it was held over. */
    end(): string | undefined {
      cancelAnimationFrame(frame);
      const target = column?.dataset.col;
      mark(null);
      ghost.remove();
      card.classList.remove('dragging');
      return target;
    },
  };
}
