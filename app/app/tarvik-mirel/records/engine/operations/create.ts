import { plainText } from '#kit';
import type { CreateOptions, Ent } from '../../descriptor/descriptor.ts';
import type { Row, RowOf } from '../../descriptor/field.ts';
import { ENT, gw } from '../../descriptor/registry.ts';
import { DB } from '../../storage/database.ts';
import { attempt } from '../attempt.ts';
import { beginFigures, bookFigures } from '../figures/book.ts';
import { addToHistory } from '../history.ts';
import { freeId, newId } from '../ids.ts';
import { auditRecord, xEvent } from '../journal.ts';
import { beginLater } from '../later.ts';
import { idOf, xRef, xTitle } from '../lookup.ts';
import { xQueue } from '../offline.ts';
import { xRedraw } from '../redraw.ts';
import { workOut } from '../up-to-now.ts';

/** Creates a record. Whoever does so without a form asks before whether that may be: `can`, `lacking`. */
export function xCreate<T extends string>(type: T, values: Partial<RowOf<T>>, options?: CreateOptions): RowOf<T>;
export function xCreate(type: string, values: Row, options: CreateOptions = {}): Row {
  const d = ENT[type]!;
  const r: Row = { ...structuredClone(d.blank), ...values };
  r[d.key] = freeId(type, r[d.key] || newId(d, r));
  workOut(type, r, 'create', []);
  insert(d, r, options);
  const id = idOf(type, r);
  beginFigures(type, r);
  addToHistory(type, id, { k: 'create', src: options.src });
  bookFigures(type, id);
  if (options.src !== 'import') auditRecord(options.deed ?? `Создал ${d.acc}`, xRef(type, r));
  attempt(() => d.onCreate?.(r, options));
  if (!options.silent) announce(d, r);
  beginLater(type, r);
  xQueue();
  DB.save(type, id);
  if (!options.norefresh) xRedraw(type, id);
  return r;
}

/** Puts a new record into its table. */
function insert(d: Ent, r: Row, { at, end }: CreateOptions): void {
  const rows = d.rows();
  const place = at ?? (d.append || end ? rows.length : 0);
  // At the beginning of a long table, this is ten times as fast.
  if (place) rows.splice(place, 0, r);
  else rows.unshift(r);
}

/** Tells of a new record in the live feed, where its type has a channel there. */
function announce(d: Ent, r: Row): void {
  if (!d.ev) return;
  xEvent({
    ic: d.icon,
    sev: 'ok',
    ch: d.ev,
    t: `${d.one} ${gw(d, 'создан', 'создана', 'создано')}: ${xTitle(d.type, r)}`,
    d: plainText(d.sub?.(r)),
    route: d.route ?? 'dashboard',
    rec: [d.type, idOf(d.type, r)],
  });
}
