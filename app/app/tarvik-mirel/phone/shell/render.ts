import { $, afterFrame, drawCharts, element, gcCharts, html, isNarrow, type Markup, patch, S } from '#kit';
import { pulseStart } from '#shell';
import { mScreenHTML } from './screen.ts';
import { isLocked, MS } from './screens.ts';
import { drawShots, followList, stageHTML } from './stage.ts';

const root = () => $('#phone');

/** The phone's screen. It stays on the page with all that is in it, whatever comes to surround or to hide it. */
const phoneHTML = (framed: boolean): Markup =>
  html`<div class="m-centre" data-id="centre"${framed && S.m.all && html` hidden`}>
    <div class="m-screen" data-id="phone">${mScreenHTML(S.m.screen, S.m.p, framed)}</div>
  </div>`;

/** Brings what the phone shows up to date. What somebody is busy with there stays as it is. */
export function mRender(): void {
  const phone = root();
  if (!phone) return;
  // A small window is the phone itself.
  const isWhole = isNarrow();
  phone.className = `${isWhole ? 'whole' : ''} ${isLocked() ? 'locked' : ''}`;
  patch(phone, isWhole ? phoneHTML(false) : stageHTML(phoneHTML(true)));
  fit(phone);
  followList(phone);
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
  afterFrame(measure);
}

/** The phone's screen in its frame, in pixels, and the room around it. */
const [WIDTH, HEIGHT, EDGE] = [402, 868, 32];

/** Makes the framed phone as large as there is room for, but never larger than it is. */
function fit(phone: HTMLElement): void {
  const scale = () => {
    const { clientWidth, clientHeight } = $('.m-centre', phone)!;
    return Math.min(1, (clientHeight - EDGE) / HEIGHT, (clientWidth - EDGE) / WIDTH);
  };
  const isWhole = isNarrow();
  // Behind the pictures of all screens, it waits as it is.
  if (isWhole || !S.m.all) document.body.style.setProperty('--phone-scale', String(isWhole ? 1 : scale()));
}

/** Notes how wide a phone of one's own is, for the moment in which the window is larger already. */
function measure(): void {
  const phone = root();
  if (phone?.clientWidth && isNarrow()) document.body.style.setProperty('--phone-width', `${phone.clientWidth}px`);
}

/** Gives the phone's screen another size. What stood at its top still does. */
function keepPlace(resize: () => void): void {
  const body = $('#phone [data-id=phone] > .m-body')!;
  const { x, y, width } = body.getBoundingClientRect();
  // The bar with the screen's name lies above what is scrolled.
  const at = [x + width / 2, y + 80 * body.currentCSSZoom] as const;
  const seen = document.elementsFromPoint(...at).find((el) => el !== body && body.contains(el));
  const place = () => (seen!.getBoundingClientRect().top - body.getBoundingClientRect().top) / body.currentCSSZoom;
  const before = seen && place();
  resize();
  if (seen?.isConnected) body.scrollTop += place() - before!;
}

/** Fits the phone to the window, which has room for a frame or not. */
export function mLayout(): void {
  const phone = root();
  if (!phone) return;
  if (phone.classList.contains('whole') === isNarrow()) fit(phone);
  else keepPlace(mRender);
  measure();
}
