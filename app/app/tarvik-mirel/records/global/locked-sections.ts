/*
 * Wraps `renderView` so that a module denied to the user shows its name and a lock instead of its
 * content.
 */
import { html, pageHead } from '#kit';
import { curMod, renderView, showPage } from '#shell';
import { xModDenied } from '../engine/rights.ts';
import { lockHTML } from './module-rights.ts';

renderView.wrap((inner) => (keep) => {
  const module = curMod();
  if (!module || !xModDenied(module.id)) return inner(keep);
  showPage(module, html`${pageHead(module.name)}${lockHTML(module)}`, keep);
});
