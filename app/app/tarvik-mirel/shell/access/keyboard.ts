import { $, $$, A, MODALS } from '#kit';

A.skipMain = () => {
  $('#view')?.focus();
  $('#view h1')?.scrollIntoView({ block: 'center' });
};

/** The arrows walk along a strip of tabs, Home and End jump to its ends. */
document.addEventListener('keydown', (event) => {
  const tab = (event.target as Element).closest<HTMLElement>('[role=tab]');
  const strip = tab?.closest('[role=tablist]');
  if (!tab || !strip || event.ctrlKey || event.altKey || event.metaKey) return;
  const tabs = $$('[role=tab]:enabled', strip);
  const at = tabs.indexOf(tab);
  const next = { ArrowRight: at + 1, ArrowLeft: at - 1, Home: 0, End: -1 }[event.key];
  if (next === undefined) return;
  event.preventDefault();
  const chosen = tabs.at(next % tabs.length)!;
  chosen.focus();
  chosen.click();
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
