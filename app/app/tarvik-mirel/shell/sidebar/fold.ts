import { $, A, S, store } from '#kit';

const slide = (open: boolean) => () => {
  S.sideOpen = open;
  $('#shell')?.classList.toggle('side-open', open);
};

/** In a narrow window the sidebar lies beside the page and slides in over it. */
A.sideOpen = slide(true);
A.sideClose = slide(false);

/** Shows the sidebar as icons only, or whole again. */
A.toggleMini = (el) => {
  const shell = $('#shell');
  if (!shell) return;
  if (getComputedStyle($('#side')!).position === 'fixed') return A.sideOpen?.(el);
  S.mini = shell.classList.toggle('mini');
  store.set('mini', S.mini);
};
