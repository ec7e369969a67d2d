import { $, A, btn, clamp, closeModal, element, html, type Modal, mobileOn, openModal, setModal, toast } from '#kit';
import { closeAll } from '#shell';
import { type TourStep, targetOf, tourSteps } from './tour-steps.ts';

/** The tour that was started last. It runs while its dialog is open, so whatever closes all dialogs ends it, too. */
let TOUR: { modal: Modal; hole: HTMLElement; steps: TourStep[]; at: number } | undefined;

const FRAME = 6;
const GAP = 12;

/** Leads the user from one part of the page to the next: all else lies in the shade. */
export function tourStart(): void {
  closeAll();
  const steps = mobileOn() ? [] : tourSteps();
  if (!steps.length) return;
  const modal = openModal({ title: 'Обзор интерфейса' });
  // Whoever leaves by the buttons, or by a click beside the dialog, learns where to find it again.
  modal.guard = { dirty: () => true, ask: () => A.tourEnd!(modal) };
  modal.onkeydown = onKeys;
  $('.body', modal)!.ariaLive = 'polite';
  const close = $('[data-a=closeModal]', modal)!;
  close.title = close.ariaLabel = 'Закрыть обзор';
  const hole = element(html`<i class="hole"></i>`);
  modal.before(hole);
  modal.parentElement!.classList.add('tour');
  TOUR = { modal, hole, steps, at: 0 };
  tourShow();
}

function tourShow(): void {
  const { steps, at } = TOUR!;
  const [, title, text] = steps[at];
  const isLast = at === steps.length - 1;
  setModal({
    title: `Обзор интерфейса · ${at + 1} из ${steps.length}`,
    body: html`<h3>${title}</h3><p>${text}</p>`,
    foot: html`<span class="dots grow" aria-hidden="true">${steps.map((_, i) => html`<i class="${i === at && 'on'}"></i>`)}</span>
      ${at > 0 && btn('Назад', { a: 'tourPrev' })}${btn(isLast ? 'Готово' : 'Далее', { cls: 'pri', a: isLast ? 'tourEnd' : 'tourNext' })}`,
  });
  $('footer .pri', TOUR!.modal)!.focus();
  tourPlace();
}

/** Puts the light on what the step is about, and the dialog below it or wherever else there is room. */
function tourPlace(): void {
  if (!TOUR?.modal.isConnected) return;
  const { modal, hole, steps, at } = TOUR;
  const target = targetOf(steps[at]);
  if (!target) return void tourEnd();
  // The page may be zoomed; what the window measures is not.
  const zoom = modal.currentCSSZoom;
  const [viewWidth, viewHeight] = [innerWidth / zoom, innerHeight / zoom];
  const box = target.getBoundingClientRect();
  const x = Math.max(4, box.left / zoom - FRAME);
  const y = Math.max(4, box.top / zoom - FRAME);
  const width = Math.min(viewWidth - 8, box.width / zoom + 2 * FRAME);
  const height = Math.min(viewHeight - 8, box.height / zoom + 2 * FRAME);
  const { offsetWidth: w, offsetHeight: h } = modal;

  let [left, top] = [x, y + height + GAP];
  if (top + h > viewHeight - GAP) top = y - h - GAP;
  if (top < GAP) {
    top = Math.min(viewHeight - h - GAP, y + GAP);
    left = x + width + GAP;
    if (left + w > viewWidth - GAP) left = x - w - GAP;
  }
  const px = (value: number) => `${value}px`;
  Object.assign(hole.style, { left: px(x), top: px(y), width: px(width), height: px(height) });
  Object.assign(modal.style, { left: px(clamp(left, GAP, viewWidth - w - GAP)), top: px(Math.max(GAP, top)) });
}

const tourEnd = (): void => closeModal(true, TOUR?.modal);

function step(by: number): void {
  if (!TOUR) return;
  TOUR.at = clamp(TOUR.at + by, 0, TOUR.steps.length - 1);
  tourShow();
}

A.tourStart = tourStart;
A.tourNext = () => step(1);
A.tourPrev = () => step(-1);
A.tourEnd = () => {
  tourEnd();
  toast('Обзор можно пройти снова из меню профиля или справки', 'info');
};

/** The keys of the tour, which mean nothing else while it runs. */
const KEYS: Record<string, (() => void) | undefined> = {
  Escape: tourEnd,
  ArrowRight: () => step(1),
  ArrowLeft: () => step(-1),
};

function onKeys(event: KeyboardEvent): void {
  const act = KEYS[event.key];
  if (!act) return;
  event.preventDefault();
  event.stopPropagation();
  act();
}

addEventListener('resize', tourPlace);
