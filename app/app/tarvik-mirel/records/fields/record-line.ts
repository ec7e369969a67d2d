import { html, item, type Markup, type Piece } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { opens } from '../engine/open-record.ts';
import { xFmt } from './display.ts';
import { xLead } from './lead.ts';

/** A record as a line that opens it: its title, its status, and what is said of it here. */
export function xLine(type: string, record: object, about?: Piece): Markup {
  const r = record as Row;
  const { sub, status, F } = ENT[type]!;
  const id = idOf(type, r);
  return item(
    html`${xLead(type, r)}<div><b>${xTitle(type, r)}</b><small>${about ?? sub?.(r) ?? id}</small></div>
      ${status && xFmt(F[status.k]!, r[status.k], r)}`,
    opens(type, id),
  );
}
