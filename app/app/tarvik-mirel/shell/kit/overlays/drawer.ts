import { open } from '../basics/open.ts';
import { drawCharts } from '../charts/chart.ts';
import type { Piece } from '../markup/html.ts';
import { type Dialog, type DialogContent, removeDialog, showDialog } from './dialog.ts';

export interface DrawerOptions extends DialogContent {
  /** Stands in front of the title. */
  head?: Piece;
  /** Buttons beside the one that closes. */
  acts?: Piece;
  wide?: boolean;
}

/** The open drawer; there is never more than one. */
export let DRAWER: Dialog | undefined;

/** Opens a panel at the right side of the window, in place of the one that is open. */
export const openDrawer = open((options: DrawerOptions): Dialog => {
  closeDrawer();
  const drawer = showDialog(`drawer ${options.wide ? 'wide' : ''}`, 'closeDrawer', options);
  DRAWER = drawer;
  drawCharts(drawer);
  return drawer;
});

export function closeDrawer(): void {
  if (!DRAWER) return;
  const drawer = DRAWER;
  DRAWER = undefined;
  removeDialog(drawer);
}
