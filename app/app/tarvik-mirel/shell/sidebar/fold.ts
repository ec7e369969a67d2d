import { $, A, focusBack, open, S, store, wayBack } from '#kit';

/** Who had the focus before the sidebar slid in. */
let way: HTMLElement[] = [];

/** In a narrow window the sidebar lies beside the page and slides in over it, and out again. */
export function slideSide(open: boolean): void {
  if (open === !!S.sideOpen) return;
  S.sideOpen = open;
  const side = $('#side');
  if (open) way = wayBack();
  else if (side?.contains(document.activeElement)) focusBack(way);
  $('#shell')?.classList.toggle('side-open', open);
  if (open) $('button', side!)?.focus();
}

// Whoever goes on to the page by keyboard no longer needs it.
document.addEventListener('focusin', ({ target }) => {
  if (S.sideOpen && $('#main')?.contains(target as Node)) slideSide(false);
});

A.sideOpen = () => slideSide(true);
A.sideClose = () => slideSide(false);

/** Shows the sidebar as icons only, or whole. */
export const foldSide = open((mini: boolean): void => {
  S.mini = mini;
  $('#shell')?.classList.toggle('mini', mini);
  store.set('mini', mini);
});

A.toggleMini = () => {
  const side = $('#side');
  if (!side) return;
  if (getComputedStyle(side).position === 'fixed') slideSide(true);
  else foldSide(!S.mini);
};
