import { $, $$, A, MODALS, stepTo } from '#kit';

A.skipMain = () => {
  $('#view')?.focus();
  $('#view h1')?.scrollIntoView({ block: 'center' });
};

/** The arrows walk along a strip of tabs, Home and End jump to its ends. */
document.addEventListener('keydown', (event) => {
  const strip = (event.target as Element).closest('[role=tab]')?.closest('[role=tablist]');
  if (!strip || event.ctrlKey || event.altKey || event.metaKey) return;
  const next = stepTo($$('[role=tab]:enabled', strip), event.key, ['ArrowLeft', 'ArrowRight']);
  if (!next) return;
  event.preventDefault();
  next.focus();
  next.click();
});

/** What must not happen twice when a button is clicked in haste: primary buttons, and whatever carries `data-once`. */
addEventListener(
  'click',
  (event) => {
    if (event.detail < 2 || !(event.target as Element).closest('.btn.pri, [data-once]')) return;
    event.preventDefault();
    event.stopPropagation();
  },
  true,
);

/** Leaving the page asks when a dialog holds unsaved changes. */
addEventListener('beforeunload', (event) => {
  if (MODALS.some(({ guard }) => guard?.dirty())) event.preventDefault();
});
