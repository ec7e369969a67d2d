import { closeModal, closePop, type Modal, mobileOn } from '#kit';

/** So far a sheet has to come down, in pixels of the phone. */
const ENOUGH = 80;

/** Whether the finger that is down has a sheet by its head, and so scrolls nothing. */
let isHeld = false;

const keep = (event: Event): void => {
  if (isHeld && event.cancelable) event.preventDefault();
};

/** The browser only waits for what has listened before the finger came. */
document.addEventListener('animationstart', ({ animationName, target }) => {
  if (animationName === 'come-up') target!.addEventListener('touchmove', keep, { passive: false });
});

/** A sheet that is pulled down by its head closes, as by a tap beside it. */
document.addEventListener('pointerdown', (press) => {
  const target = press.target as Element;
  const sheet = target.closest<HTMLElement>('.shade > :is(.modal:not(.m-form), .pop)');
  isHeld =
    !!sheet &&
    mobileOn() &&
    press.isPrimary &&
    press.button === 0 &&
    (target === sheet || (!!target.closest('header') && !target.closest('button')));
  if (!sheet || !isHeld) return;

  let down = 0;
  const watch = new AbortController();
  const { signal } = watch;
  document.addEventListener(
    'pointermove',
    ({ clientY }) => {
      down = Math.max(0, (clientY - press.clientY) / sheet.currentCSSZoom);
      sheet.style.translate = `0 ${down}px`;
    },
    { signal },
  );
  const finish = ({ type }: Event) => {
    watch.abort();
    sheet.style.translate = '';
    if (type !== 'pointerup' || down < ENOUGH) sheet.animate({ translate: [`0 ${down}px`, '0'] }, 160);
    else if (sheet.matches('.pop')) closePop();
    else closeModal(false, sheet as Modal);
  };
  for (const end of ['pointerup', 'pointercancel']) document.addEventListener(end, finish, { signal });
});
