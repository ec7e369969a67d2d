import { $, closeToast, DRAWER, POP, S, type ToastKind, toast, topModal } from '#kit';
import { undoable, undoByKey, xEq } from '#records';
import { onKey, refresh } from '#shell';
import { canDraw, keepScheme, type Moment, theScheme } from './scheme.ts';

let message: HTMLElement | undefined;

/** Says what was done to the scheme, until something else is. */
export function tell(text: string, kind?: ToastKind): void {
  message = toast(text, kind);
}

function done(): void {
  if (message) closeToast(message);
  keepScheme();
}

function now(): Moment {
  const { nodes, edges } = theScheme();
  return { plan: structuredClone({ nodes, edges }), selected: S.wfSel };
}

/**
 * Changes the scheme on the canvas, until Ctrl+Z takes it back. Changes that follow each other and are `part` of the same,
 * as the letters typed in a field, are taken back together. They come fast, so they have to show themselves.
 */
export function change(work: () => void, part?: string): void {
  const scheme = theScheme();
  const before = now();
  work();
  done();
  if (!part) refresh();
  if (xEq(before.plan, scheme.plan)) return;
  if (!part || part !== scheme.part) scheme.past.push(before);
  Object.assign(scheme, { part, undone: [] });
  // So that it comes before what was done to records earlier.
  undoable(back);
}

/** Returns to a moment of the scheme, if there is one and the canvas lies on top. */
function turn(from: 'past' | 'undone', to: 'past' | 'undone'): boolean {
  if (POP || topModal() || DRAWER || !$('.canvas') || !canDraw()) return false;
  const scheme = theScheme();
  const moment = scheme[from].pop();
  if (!moment) return false;
  scheme[to].push(now());
  // Only what the markup knows to stand in a field is replaced there.
  refresh();
  Object.assign(scheme, moment.plan, { part: undefined });
  S.wfSel = moment.selected;
  done();
  refresh();
  return true;
}

const back = () => turn('past', 'undone');
const again = () => turn('undone', 'past');

undoByKey.wrap((inner) => () => inner() || back());
onKey('Ctrl+KeyY', again);
onKey('Ctrl+Shift+KeyZ', again);
