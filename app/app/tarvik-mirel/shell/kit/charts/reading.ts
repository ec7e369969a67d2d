import { clamp } from '../basics/lists.ts';
import { type Drawing, rowsAt } from './drawing.ts';
import { hideTT, showTT, spot } from './tooltip.ts';
import { sayPoint } from './words.ts';

/** What stands in the place of a chart on the page. The place may outlive the chart when a screen is patched. */
export interface ShownChart {
  width: number;
  height: number;
  drawing?: Drawing;
  /** Will put the latest drawing into words. */
  untold?: ReturnType<typeof setTimeout>;
  /** The point that is being read, and the pointer unless keys have led there. */
  read?: { i: number; pointer?: PointerEvent };
}

/** Marks a point of a chart and shows its tooltip. Where there is no such point, nothing is read any longer. */
function read(el: HTMLElement, shown: ShownChart, i: number, pointer?: PointerEvent, y?: number): void {
  const { drawing } = shown;
  if (!drawing?.points || !(i in drawing.numbers.labels)) {
    hideTT();
    return;
  }
  const { numbers, points } = drawing;
  const svg = el.querySelector('svg')!;
  const along = points.mark(svg, i, y) / shown.width;
  svg.classList.add('on');
  showTT(el, pointer ? spot(pointer, along) : along, {
    head: String(numbers.labels[i]),
    rows: points.rows?.(i) ?? rowsAt(numbers, i),
    keys: points.keys,
    leave() {
      shown.read = undefined;
      svg.classList.remove('on');
      sayPoint(el, drawing);
      points.leave?.();
    },
  });
  shown.read = { i, pointer };
}

/** Reads what lies at the pointer. */
export function readAt(el: HTMLElement, shown: ShownChart, pointer: PointerEvent): void {
  if (!shown.drawing?.points) return;
  const { left, top, width } = el.getBoundingClientRect();
  // The page may be zoomed, and the phone shrunk to fit.
  const scale = width / shown.width;
  const [x, y] = [(pointer.clientX - left) / scale, (pointer.clientY - top) / scale];
  read(el, shown, shown.drawing.points.at(x, y), pointer, y);
}

/** Brings what is being read up to date, in a chart that was drawn anew. */
export function readAgain(el: HTMLElement, shown: ShownChart): void {
  if (shown.read?.pointer) readAt(el, shown, shown.read.pointer);
  else if (shown.read) read(el, shown, shown.read.i);
}

/** The arrows walk along the points of the focused chart, Home and End jump to its ends. */
export function moveAlong(el: HTMLElement, shown: ShownChart, event: KeyboardEvent): void {
  if (!shown.drawing?.points || event.ctrlKey || event.altKey || event.metaKey) return;
  const end = shown.drawing.numbers.labels.length - 1;
  const { i } = shown.read ?? {};
  const next = { ArrowLeft: (i ?? end + 1) - 1, ArrowRight: (i ?? -1) + 1, Home: 0, End: end }[event.key];
  if (next === undefined) return;
  event.preventDefault();
  read(el, shown, clamp(next, 0, end));
  sayPoint(el, shown.drawing, shown.read?.i);
}
