import { $, A, S, store } from '#kit';

/** In a narrow window the sidebar lies beside the page and slides in over it, and out again. */
export function slideSide(open: boolean): void {
  S.sideOpen = open;
  $('#shell')?.classList.toggle('side-open', open);
}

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
