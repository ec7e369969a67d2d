import { $, drawCharts, element, gcCharts, html, isNarrow, type Markup, patch, S } from '#kit';
import { pulseStart } from '#shell';
import { mScreenHTML } from './screen.ts';
import { isLocked, MS } from './screens.ts';
import { drawShots, stageHTML } from './stage.ts';

const root = () => $('#phone');

const phoneHTML = (framed: boolean): Markup =>
  html`<div class="m-screen" data-id="phone">${mScreenHTML(S.m.screen, S.m.p, framed)}</div>`;

/** Brings what the phone shows up to date. What somebody is busy with there stays as it is. */
export function mRender(): void {
  const phone = root();
  if (!phone) return;
  // A small window is the phone itself.
  const isWhole = isNarrow();
  phone.className = `${isWhole ? 'whole' : ''} ${isLocked() ? 'locked' : ''}`;
  patch(phone, isWhole ? phoneHTML(false) : stageHTML(phoneHTML(true)));
  fit(phone);
  drawCharts(phone);
  gcCharts();
  pulseStart();
  if (S.m.all && !isWhole) drawShots(phone);
  else MS[S.m.screen]?.mount?.($('.m-body', phone)!, S.m.p);
}

/** Shows the phone on the page, as it was left. */
export function renderMobile(): void {
  if (!root()) $('#app')!.after(element(html`<div id="phone"></div>`));
  mRender();
}

/** The phone's screen in its frame, in pixels, and the room around it. */
const [WIDTH, HEIGHT, EDGE] = [402, 868, 32];

/** Makes the framed phone as large as there is room for, but never larger than it is. */
function fit(phone: HTMLElement): void {
  const centre = $('.m-centre', phone);
  const scale = centre && Math.min(1, (centre.clientHeight - EDGE) / HEIGHT, (centre.clientWidth - EDGE) / WIDTH);
  document.body.style.setProperty('--phone-scale', String(scale ?? 1));
}

/** Fits the phone to the window, which has room for a frame or not. */
export function mLayout(): void {
  const phone = root();
  if (phone?.classList.contains('whole') === isNarrow()) fit(phone);
  else mRender();
}
