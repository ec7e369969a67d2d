import { $$, cardAt, goToCard, nearest } from '#kit';
import { renderView } from '#shell';
import { xGet } from '../../engine/lookup.ts';
import { draw, type Run } from './runs.ts';

// A long board draws only the cards in sight, but the focus can go to any of them.

cardAt.wrap((inner) => (column, y) => {
  const run = nearest($$<Run>('.run', column), y);
  if (run) draw(run);
  return inner(column, y);
});

/** The card of a record, wherever on the board it stands now. */
function cardOf(board: Element, r: unknown): HTMLElement | undefined {
  const runs = $$<Run>('.run', board);
  const at = runs[0]?.body?.items.indexOf(r) ?? -1;
  const run = runs.findLast(({ dataset }) => Number(dataset.from) <= at);
  if (!run) return;
  draw(run);
  return run.children[at - Number(run.dataset.from)] as HTMLElement;
}

/** A card that goes to another column takes the focus along, and comes into sight there for those who use keys. */
renderView.wrap((inner) => (keep) => {
  const before = document.activeElement as HTMLElement;
  const board = before.closest('.kanban');
  const byKey = before.matches(':focus-visible');
  inner(keep);
  const { x = '', id } = before.dataset;
  if (!board || !id || before.isConnected) return;
  const card = cardOf(board, xGet(x, id));
  if (byKey && card) goToCard(card);
  else card?.focus({ preventScroll: true });
});
