import { $, POP } from '#kit';

/** Whether something stands in an editor, or in the popover that it has opened. */
export const isIn = (editor: Element, el: EventTarget | null): boolean =>
  editor.contains(el as Node) || (!!POP && editor.contains(POP.anchor) && POP.el.contains(el as Node));

/** Calls `leave` when the person goes on with something else than the editor, until `signal` ends that. */
export function whenLeft(editor: Element, leave: () => void, signal: AbortSignal): void {
  const options = { capture: true, signal };
  const leaveNow = () => setTimeout(() => isIn(editor, document.activeElement) || leave());
  addEventListener(
    'focusout',
    ({ target, relatedTarget: to }) => {
      // A form above the page may be creating what will be chosen here.
      const isAbove = to instanceof Element && to.closest('.modal')?.contains(editor) === false;
      if (!isIn(editor, target) || isIn(editor, to) || isAbove || !document.hasFocus()) return;
      // A redraw while the pointer is held would take away what the click is meant for.
      if (!$(':active')) leaveNow();
      else for (const end of ['mouseup', 'dragend']) addEventListener(end, leaveNow, options);
    },
    options,
  );
}
