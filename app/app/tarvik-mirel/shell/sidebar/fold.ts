import { $, A, focusBack, S, store, wayBack } from '#kit';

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

/** Shows the sidebar as icons only, or whole again. */
A.toggleMini = () => {
  const shell = $('#shell');
  if (!shell) return;
  if (getComputedStyle($('#side')!).position === 'fixed') return slideSide(true);
  S.mini = shell.classList.toggle('mini');
  store.set('mini', S.mini);
};
