// The browser moves a slider to the finger as soon as it is touched, also where somebody only scrolls the page from there.

/** The slider that was touched last, and how it stood before. */
let touched: { slider: HTMLInputElement; value: string } | undefined;

addEventListener(
  'pointerdown',
  ({ target }) => {
    const isSlider = target instanceof HTMLInputElement && target.type === 'range';
    touched = isSlider ? { slider: target, value: target.value } : undefined;
  },
  true,
);

// The finger scrolls now.
addEventListener('pointercancel', () => {
  if (!touched) return;
  const { slider, value } = touched;
  slider.value = value;
  slider.dispatchEvent(new Event('input', { bubbles: true }));
});
