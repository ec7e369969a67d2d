import { $ } from '../basics/dom.ts';
import { html } from '../markup/html.ts';
import { element, place } from '../markup/place.ts';
import { seriesColor } from '../markup/tones.ts';

export interface TipRow {
  name: string;
  val: string | number;
  color?: string;
}

const GAP = 14;
const EDGE = 8;

/** Where the tooltip stands along one direction: after the pointer, or before it when there is no room. */
function beside(pointer: number, size: number, room: number): string {
  const after = pointer + GAP;
  return `${Math.max(EDGE, after + size > room - EDGE ? pointer - GAP - size : after)}px`;
}

/** Shows the tooltip at the pointer: a head, and a line a row, keyed by a dash of its colour or, with `box`, by a square. */
export function showTT(event: MouseEvent, head: string, rows: readonly TipRow[] = [], box = false): void {
  let tip = $('#tt');
  if (!tip) {
    tip = element(html`<div id="tt" role="tooltip"></div>`);
    document.body.append(tip);
  }
  place(
    tip,
    html`${head && html`<h4>${head}</h4>`}${rows.map(
      ({ name, val, color = seriesColor(0) }) => html`<p><i style="background:${color}"></i><b>${val}</b>${name}</p>`,
    )}`,
  );
  tip.className = box ? 'squares' : '';
  tip.hidden = false;
  // Text zoom enlarges the tooltip's own pixels, not those of the pointer.
  const zoom = tip.currentCSSZoom;
  tip.style.left = beside(event.clientX / zoom, tip.offsetWidth, innerWidth / zoom);
  tip.style.top = beside(event.clientY / zoom, tip.offsetHeight, innerHeight / zoom);
}

export function hideTT(): void {
  const tip = $('#tt');
  if (tip) tip.hidden = true;
}

/** Elements with `data-tt` tell of themselves. Charts hear of the pointer later, and show their own tooltip then. */
document.addEventListener(
  'pointermove',
  (event) => {
    const { tt, ttv, ttn = '', ttc } = (event.target as Element).closest<HTMLElement>('[data-tt]')?.dataset ?? {};
    if (tt === undefined) hideTT();
    else showTT(event, tt, ttv === undefined ? [] : [{ name: ttn, val: ttv, color: ttc }], true);
  },
  true,
);
