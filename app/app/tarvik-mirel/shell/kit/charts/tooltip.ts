import { clamp } from '../basics/lists.ts';
import { html } from '../markup/html.ts';
import { element, place } from '../markup/place.ts';
import { seriesColor } from '../markup/tones.ts';

export interface TipRow {
  name: string;
  val: string | number;
  color?: string;
}

/** What is said of an element, or of a place in it. */
export interface Tip {
  head: string;
  rows?: readonly TipRow[];
  /** What keys the rows in their colours. Without it there is no tooltip: the marks on the element say enough. */
  keys?: 'dashes' | 'squares';
  /** Takes away the marks that stand on the element meanwhile. */
  leave?(): void;
}

/** The element that is being read, and where: at the mouse, or so far along its width, where a finger or a key leads. */
let read: { el: Element; at: MouseEvent | number; leave?: () => void } | undefined;

const tip = element(html`<div id="tt" role="tooltip" hidden></div>`);

const GAP = 14;
const EDGE = 8;

/** Where the tooltip stands along one direction: after the pointer, or before it when there is no room. */
function beside(pointer: number, size: number, room: number): number {
  const after = pointer + GAP;
  return Math.max(EDGE, after + size > room - EDGE ? pointer - GAP - size : after);
}

/** Moves the tooltip to what it tells of: beside the mouse, or else above the element, where no finger covers it. */
function stand(): void {
  const { el, at } = read!;
  // Text zoom enlarges the tooltip's own pixels, not those of the page around it.
  const zoom = tip.currentCSSZoom;
  const [width, height] = [innerWidth / zoom, innerHeight / zoom];
  let [left, top] = [0, 0];
  if (typeof at === 'number') {
    const box = el.getBoundingClientRect();
    const middle = (box.left + box.width * at) / zoom;
    left = clamp(middle - tip.offsetWidth / 2, EDGE, width - EDGE - tip.offsetWidth);
    // Whoever reads a table cell by cell sees its other cells as well.
    const figure = (el.closest('[role=grid]') ?? el).getBoundingClientRect();
    top = figure.top / zoom - GAP - tip.offsetHeight;
    if (top < EDGE) top = Math.min(figure.bottom / zoom + GAP, height - EDGE - tip.offsetHeight);
  } else {
    left = beside(at.clientX / zoom, tip.offsetWidth, width);
    top = beside(at.clientY / zoom, tip.offsetHeight, height);
  }
  tip.style.left = `${left}px`;
  tip.style.top = `${top}px`;
}

/** Hides the tooltip when its element leaves the page or goes out of sight. */
const sight = new IntersectionObserver((entries) => {
  if (entries.some(({ target, isIntersecting }) => target === read?.el && !isIntersecting)) hideTT();
});

/** Shows the tooltip of an element: a head, and a line a row. */
export function showTT(el: Element, at: MouseEvent | number, { head, rows = [], keys, leave }: Tip): void {
  if (read?.el !== el) {
    hideTT();
    sight.observe(el);
  }
  read = { el, at, leave };
  if (!keys) return;
  if (!tip.isConnected) document.body.append(tip);
  place(
    tip,
    html`${head && html`<h4>${head}</h4>`}${rows.map(
      ({ name, val, color = seriesColor(0) }) => html`<p><i style="background:${color}"></i><b>${val}</b>${name}</p>`,
    )}`,
  );
  tip.className = keys;
  tip.hidden = false;
  stand();
}

export function hideTT(): void {
  if (!read) return;
  const { leave } = read;
  read = undefined;
  sight.disconnect();
  tip.hidden = true;
  leave?.();
}

/** Shows what an element says of itself in `data-tt`, a value in `data-ttv`, its name and its colour. */
function tell(el: HTMLElement, at: MouseEvent | number): void {
  const { tt = '', ttv, ttn = '', ttc } = el.dataset;
  showTT(el, at, {
    head: tt,
    rows: ttv === undefined ? [] : [{ name: ttn, val: ttv, color: ttc }],
    keys: 'squares',
    leave() {
      el.ariaDescribedByElements = null;
    },
  });
  // Cells and pictures say by themselves what they hold.
  if (!el.role) el.ariaDescribedByElements = [tip];
}

/** Where the tooltip of what the pointer is on belongs. A finger would cover it. */
export const spot = (event: PointerEvent, along = 0.5): MouseEvent | number =>
  event.pointerType === 'touch' ? along : event;

/** The mouse reads what it is over, a finger what it has touched last. Charts hear of them later. */
for (const type of ['pointermove', 'pointerdown'] as const)
  document.addEventListener(
    type,
    (event) => {
      const target = event.target as Element;
      const el = target.closest<HTMLElement>('[data-tt]');
      if (el) tell(el, spot(event));
      else if (!read?.el.contains(target)) hideTT();
    },
    true,
  );

/** Only what the mouse reads ends with it: it may rest anywhere while keys or a finger lead. */
document.addEventListener(
  'pointerleave',
  ({ target }) => {
    if (target === read?.el && typeof read.at !== 'number') hideTT();
  },
  true,
);

/** The finger moves the page. */
document.addEventListener('pointercancel', hideTT);

document.addEventListener(
  'scroll',
  () => {
    if (typeof read?.at === 'number') stand();
  },
  { capture: true, passive: true },
);

/** The keys read what they lead to, and nothing that a dialog has covered is read any longer. */
document.addEventListener('focusin', ({ target }) => {
  const el = target as HTMLElement;
  if (el.matches('[data-tt]:focus-visible')) tell(el, 0.5);
  else if (read && !el.contains(read.el) && !read.el.contains(el)) hideTT();
});

/** Escape takes away the tooltip first, and only then what lies beneath. */
document.addEventListener(
  'keydown',
  (event) => {
    if (event.key !== 'Escape' || !read?.el.contains(document.activeElement)) return;
    event.stopPropagation();
    hideTT();
  },
  true,
);
