import { afterFrame } from '#kit';
import { xApply } from '../engine/redraw.ts';
import { redrawRows } from './body/runs.ts';

/** What a person has changed in a row shows at once; all that follows from it on the page comes a frame later. */
xApply.wrap((inner) => (changed) => {
  if (changed.size && [...changed].every(([type, ids]) => redrawRows(type, ids))) afterFrame(() => inner(changed));
  else inner(changed);
});
