import { A, closePop, openPop, type Piece, POP } from '#kit';

/** Registers the action of a button that opens a popover `w` pixels wide, and closes it when clicked again. */
export function popAction(name: string, w: number, content: (type: string, button: HTMLElement) => Piece): void {
  A[name] = (button) => {
    if (POP?.anchor === button) closePop();
    else openPop(button, content(button.dataset.t!, button), { w });
  };
}
