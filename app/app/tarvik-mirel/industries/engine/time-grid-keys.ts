import { $$ } from '#kit';

/** The minute of the day at which a free time or a booking begins. */
const begin = ({ style }: HTMLElement): number => Number(style.getPropertyValue('--at'));

/** On a time grid, the arrows to the left and right lead to what stands beside it at the same time. */
document.addEventListener('keydown', (event) => {
  const el = event.target as HTMLElement;
  const step = ({ ArrowLeft: 'previousElementSibling', ArrowRight: 'nextElementSibling' } as const)[event.key];
  if (!step || !el.matches('.time-grid > .col > button') || event.ctrlKey || event.altKey || event.metaKey) return;
  event.preventDefault();
  for (let col = el.parentElement![step]; col; col = col[step]) {
    const stops = $$('button', col);
    const next = stops.findLast((one) => begin(one) <= begin(el)) ?? stops[0];
    if (next) return next.focus();
  }
});
