import { $$ } from '#kit';

/** The minute of the day at which a free time or a booking begins. */
const begin = ({ style }: HTMLElement): number => Number(style.getPropertyValue('--at'));

/** What stands in a column at that minute. */
function nearest(col: Element, minute: number): HTMLElement | undefined {
  const stops = $$('button', col);
  return stops.findLast((one) => begin(one) <= minute) ?? stops[0];
}

/** On a time grid, the arrows to the left and right lead to what stands beside it at the same time. */
document.addEventListener('keydown', (event) => {
  const el = event.target as HTMLElement;
  const step = ({ ArrowLeft: 'previousElementSibling', ArrowRight: 'nextElementSibling' } as const)[event.key];
  if (!step || !el.matches('.time-grid > .col > button') || event.ctrlKey || event.altKey || event.metaKey) return;
  event.preventDefault();
  for (let col = el.parentElement![step]; col; col = col[step]) {
    const next = nearest(col, begin(el));
    if (next) return next.focus();
  }
});

/** The minute at which the last one to have the focus begins. */
let last = 0;

/** When what had the focus has gone, as a free time that is taken now, its column gets it, and passes it on to what stands there. */
document.addEventListener('focusin', ({ target }) => {
  const el = target as HTMLElement;
  if (el.matches('.time-grid > .col > button')) last = begin(el);
  else if (el.matches('.time-grid > .col')) nearest(el, last)?.focus();
});
