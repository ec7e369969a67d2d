import { mobileOn } from '#kit';
import type { RecordAction } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xSetStatus } from '../../dialogs/status.ts';
import { guard } from '../../engine/allow.ts';
import { idOf } from '../../engine/lookup.ts';
import { leadsTo } from '../../engine/process.ts';
import { can } from '../../engine/rights.ts';

/** What the user may do now with the record, of all that its type offers; `k` is the place in the descriptor. */
export const ownActs = (type: string, r: Row): (RecordAction<Row> & { k: number })[] =>
  (ENT[type]!.acts ?? [])
    .map((act, k) => ({ ...act, k }))
    .filter(
      ({ when, to, perm = 'edit', makes, desktop }) =>
        can(type, perm, r) &&
        !(desktop && mobileOn()) &&
        (!makes || can(makes, 'create')) &&
        (when ? when(r) : to === undefined || leadsTo(type, r, to)),
    );

/** Does it. The dialogs that it opens ask for the same rights again. */
export function runAct(type: string, r: Row, k: number, el?: HTMLElement): unknown {
  const act = ENT[type]!.acts?.[k];
  if (!act || !guard(type, act.perm ?? 'edit', r) || (act.makes && !guard(act.makes, 'create'))) return;
  return act.to === undefined ? act.run(r, el) : xSetStatus(type, idOf(type, r), act.to);
}
