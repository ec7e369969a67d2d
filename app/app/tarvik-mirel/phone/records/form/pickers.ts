import { $, mobileOn } from '#kit';

/** What is chosen from a sheet: people, tags, and a date that isn't there yet. One that is can be typed over. */
const CHOSEN = ':is(.box > input, [data-ft=date] > input:placeholder-shown)';

/** The input that a tap in its box, or on itself, gives the focus. */
const inputAt = (target: EventTarget | null): HTMLInputElement | null => {
  const box = (target as Element).closest('.box, [data-ft=date]');
  return box && $<HTMLInputElement>('input', box);
};

/** The sheet comes in place of the keyboard. */
addEventListener(
  'pointerdown',
  ({ target }) => {
    const input = inputAt(target);
    if (input) input.inputMode = mobileOn() && input.matches(CHOSEN) ? 'none' : '';
  },
  true,
);

document.addEventListener('click', ({ target }) => {
  if (mobileOn() && (target as Element).matches('[data-ft=date] > input:placeholder-shown'))
    $('[data-a=xDateOpen]', (target as Element).parentElement!)?.click();
});
