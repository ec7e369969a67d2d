import { afterFrame } from '#kit';
import { xGet } from '../engine/lookup.ts';
import { xApply } from '../engine/redraw.ts';
import { redrawRows } from './body/runs.ts';

/** What a person has changed in a row shows at once; all that follows from it on the page comes a frame later. */
xApply.wrap((inner) => (changed) => {
  const isSeen = [...changed].every(([type, ids]) => [...ids].every((id) => xGet(type, id)) && redrawRows(type, ids));
  if (changed.size && isSeen) afterFrame(() => inner(changed));
  else inner(changed);
});
