import { $, $$, A, isSecond, MODALS, stepTo } from '#kit';

A.skipMain = () => {
  $('#view')?.focus();
  $('#view h1')?.scrollIntoView({ block: 'center' });
};

/** The arrows choose among tabs, or values side by side; Home and End jump to the ends. */
document.addEventListener('keydown', (event) => {
  const button = (event.target as Element).closest<HTMLElement>('button:is([role=tab], [role=radio])');
  const strip = button?.closest('[role=tablist], [role=radiogroup]');
  if (!strip || event.ctrlKey || event.altKey || event.metaKey) return;
  const all = $$(`[role=${button!.role}]:enabled`, strip);
  const next =
    stepTo(all, event.key, ['ArrowLeft', 'ArrowRight']) ??
    (button!.role === 'radio' && stepTo(all, event.key, ['ArrowUp', 'ArrowDown']));
  if (!next) return;
  event.preventDefault();
  next.focus();
  next.click();
});

/**
 * What must not happen twice when a button is clicked in haste: primary buttons, unless `data-every` press counts, and
 * whatever carries `data-once`.
 */
addEventListener(
  'click',
  (event) => {
    if (!isSecond(event) || !(event.target as Element).closest('.btn.pri:not([data-every]), [data-once]')) return;
    event.preventDefault();
    event.stopPropagation();
  },
  true,
);

/** Leaving the page asks when a dialog holds unsaved changes. */
addEventListener('beforeunload', (event) => {
  if (MODALS.some(({ guard }) => guard?.dirty())) event.preventDefault();
});
