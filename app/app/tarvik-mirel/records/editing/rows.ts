import { $, $$, A } from '#kit';
import { newLine } from '../fields/kinds/lines.ts';
import { KIND } from '../fields/kinds.ts';
import { fieldOf, formOf, xSet } from './state.ts';

// The rows of line items and checklists.

/** Changes the rows of the control that an element stands in, then focuses the row at that place, or the last one. */
function change(el: HTMLElement, make: (rows: unknown[]) => unknown[], focus: number): void {
  const control = el.closest<HTMLElement>('[data-fk]')!;
  const form = formOf(control)!;
  const f = fieldOf(form, control);
  xSet(form, f.k, make(KIND[f.t].read!(control, f, {}) as unknown[]));
  const rows = $$('.row', control);
  $('input:not([type=checkbox])', rows[focus] ?? rows.at(-1) ?? control)?.focus();
}

A.xLineAdd = (el) => change(el, (rows) => [...rows, newLine()], Number.POSITIVE_INFINITY);

A.xRowDel = (el) => {
  const at = Number(el.dataset.i);
  change(el, (rows) => rows.filter((_, i) => i !== at), at);
};

/** Enter in a line goes on to the next one; in the last line from cell to cell, and then to a new line. */
export function nextLine(input: HTMLElement): void {
  const following = input.closest('.row')!.nextElementSibling;
  const next = following?.matches('.row') ? $('input', following) : input.nextElementSibling;
  if (next instanceof HTMLInputElement) next.select();
  else A.xLineAdd!(input);
}
