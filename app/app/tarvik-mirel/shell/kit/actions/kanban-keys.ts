import { $$ } from '../basics/dom.ts';
import { open } from '../basics/open.ts';
import { KB_DROP } from './registry.ts';

/** The element that stands nearest to a height in the window. */
export function nearest<E extends Element>(all: readonly E[], y: number): E | undefined {
  const distance = (el: Element) => {
    const { top, bottom } = el.getBoundingClientRect();
    return Math.max(top - y, y - bottom);
  };
  let best: E | undefined;
  for (const el of all) if (!best || distance(el) < distance(best)) best = el;
  return best;
}

/** The card of a column nearest to a height. A board that draws only what is in sight draws that place first. */
export const cardAt = open((column: HTMLElement, y: number): HTMLElement | undefined =>
  nearest($$('.kcard', column), y),
);

/** Gives a card the focus, as keys do, and brings all of it into sight. */
export function goToCard(card: HTMLElement): void {
  card.focus({ preventScroll: true, focusVisible: true });
  card.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

/** Left and Right go to the cards of the next columns; with Ctrl they take the card along. */
document.addEventListener('keydown', (event) => {
  const card = event.target as HTMLElement;
  const by = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
  const board = card.closest<HTMLElement>('[data-kb]');
  if (!by || !board || !card.matches('.kcard[data-card]') || event.altKey || event.shiftKey || event.metaKey) return;
  event.preventDefault();
  const columns = $$('.kcol', board);
  let at = columns.indexOf(card.closest('.kcol')!) + by;
  if (event.ctrlKey) {
    const column = columns[at]?.dataset.col;
    if (!column || event.repeat) return;
    // To the browser, keys with Ctrl are no sign that somebody who has used the mouse now goes on by keys.
    card.blur();
    goToCard(card);
    KB_DROP[board.dataset.kb!]?.(card.dataset.card!, column);
    return;
  }
  const { top, bottom } = card.getBoundingClientRect();
  for (; columns[at]; at += by) {
    const next = cardAt(columns[at], (top + bottom) / 2);
    if (next) return goToCard(next);
  }
});
