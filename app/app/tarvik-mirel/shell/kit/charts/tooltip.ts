import { $ } from '../basics/dom.ts';
import { open } from '../basics/open.ts';
import { html } from '../markup/html.ts';
import { element, place } from '../markup/place.ts';
import { seriesColor } from './drawing.ts';

export interface TipRow {
  name: string;
  val: string | number;
  color?: string;
}

const GAP = 14;
const EDGE = 8;

/** Shows the one tooltip at the pointer: a head and a line a row, keyed by a line or, with `box`, a square of its colour. */
export const showTT = open((event: MouseEvent, head: string, rows: readonly TipRow[] = [], box = false): void => {
  let tip = $('#tt');
  if (!tip) {
    tip = element(html`<div id="tt" role="tooltip"></div>`);
    document.body.append(tip);
  }
  place(
    tip,
    html`<div class="tt-head">${head}</div>${rows.map(
      ({ name, val, color }) =>
        html`<div class="tt-row"><i class="${box ? 'box' : 'line'}" style="background:${color ?? seriesColor(0)}"></i><b>${val}</b><span>${name}</span></div>`,
    )}`,
  );
  tip.hidden = false;
  // The page may be zoomed; the pointer's position is not.
  const zoom = tip.currentCSSZoom;
  const along = (at: number, size: number, room: number) =>
    Math.max(EDGE, at + GAP + size > room - EDGE ? at - GAP - size : at + GAP);
  tip.style.left = `${along(event.clientX / zoom, tip.offsetWidth, innerWidth / zoom)}px`;
  tip.style.top = `${along(event.clientY / zoom, tip.offsetHeight, innerHeight / zoom)}px`;
});

export function hideTT(): void {
  const tip = $('#tt');
  if (tip) tip.hidden = true;
}

// Elements with `data-tt` explain themselves; charts do so through their drawing.
document.addEventListener('pointermove', (event) => {
  const target = event.target as Element;
  const { tt, ttv, ttn = '', ttc } = target.closest<HTMLElement>('[data-tt]')?.dataset ?? {};
  if (tt !== undefined) showTT(event, tt, ttv === undefined ? [] : [{ name: ttn, val: ttv, color: ttc }], true);
  else if (!target.closest('.chart')) hideTT();
});
