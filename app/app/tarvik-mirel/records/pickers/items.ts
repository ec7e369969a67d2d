import { BIZ, type Person } from '#data';
import { av, ic, type Markup, plainText } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { can } from '../engine/rights.ts';
import { xBusinesses, xColleagues, xRows, xTargets } from '../engine/rows.ts';
import { bizTile } from '../fields/kinds/picked.ts';
import { xLead } from '../fields/lead.ts';
import { xOpts } from '../fields/options.ts';

/** A line of a list to choose from: value, label, second line, picture. */
export interface PickItem {
  v: string;
  l: string;
  sub?: string;
  lead?: Markup;
}

/** Somebody to choose, by their name. */
export const personItem = ({ name, role }: Pick<Person, 'name' | 'role'>): PickItem => ({
  v: name,
  l: name,
  sub: role,
  get lead() {
    return av(name, 26);
  },
});

const people = (f: AnyField, r: Row): PickItem[] =>
  xColleagues()
    .filter((p) => f.filter?.(p as never, r) ?? true)
    .map(personItem);

const businesses = (f: AnyField): PickItem[] => [
  ...(f.noAll || xBusinesses().length < BIZ.length
    ? []
    : [{ v: 'all', l: 'Холдинг Tarvik Group', sub: 'Все бизнесы', lead: bizTile('all', 26) }]),
  ...xBusinesses().map((b) => ({ v: b.id, l: b.name, sub: b.type, lead: bizTile(b.id, 26) })),
];

/** Tables may be long, so the pictures are made only for the lines that are seen. */
function records(f: AnyField, values: Row): PickItem[] {
  const type = f.ref!;
  const d = ENT[type];
  const rows = xTargets(f).filter((r) => f.filter?.(r as never, values) ?? true);
  return rows.map((r) => ({
    v: f.vkey ? String(r[f.vkey]) : idOf(type, r),
    l: xTitle(type, r),
    get sub() {
      return can(type, 'view', r) ? plainText(d?.sub?.(r)) : undefined;
    },
    get lead() {
      return xLead(type, r, 26);
    },
  }));
}

export const tagItem = (tag: string): PickItem => ({ v: tag, l: tag, lead: ic('tag') });

/** The suggested tags, and all that are in use. */
const tags = (f: AnyField, type: string): PickItem[] =>
  [...new Set([...(f.sugg ?? []), ...xRows(type).flatMap((r) => (r[f.k] as string[]) ?? [])])].map(tagItem);

/** What may be chosen for a field. `r` is the record, or the values of the form so far; `type` is that of the record. */
export function xPickItems(f: AnyField, r: Row = {}, type = ''): PickItem[] {
  if (f.t === 'user' || f.t === 'users') return people(f, r);
  if (f.t === 'biz') return businesses(f);
  if (f.t === 'ref') return records(f, r);
  if (f.t === 'select' || f.t === 'bool') return xOpts(f, r).map(([v, l]) => ({ v: String(v), l }));
  return f.t === 'tags' ? tags(f, type) : [];
}
