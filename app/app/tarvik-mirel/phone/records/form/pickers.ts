import { $, mobileOn } from '#kit';

/** A date that isn't there yet is chosen from a sheet, as people and tags are. One that is can be typed over. */
const NO_DATE = '[data-ft=date] > input:placeholder-shown';

/** The sheet comes in place of the keyboard. */
addEventListener(
  'pointerdown',
  ({ target }) => {
    const box = (target as Element).closest('.box, [data-ft=date]');
    const input = box && $<HTMLInputElement>('input', box);
    if (input) input.inputMode = mobileOn() && input.matches(`.box > input, ${NO_DATE}`) ? 'none' : '';
  },
  true,
);

document.addEventListener('click', ({ target }) => {
  const field = target as Element;
  if (mobileOn() && field.matches(NO_DATE)) $('[data-a=xDateOpen]', field.parentElement!)?.click();
});
