import { PEOPLE } from '#data';
import type { AnyField } from '../descriptor/field.ts';
import { persisted } from '../descriptor/registry.ts';
import { idOf, xGet } from '../engine/lookup.ts';
import { META, type Meta, unkey } from '../engine/meta.ts';
import { replaceName } from '../engine/names.ts';
import { rename } from '../engine/rename.ts';
import { TRASH } from '../engine/trash.ts';
import { renameMentioned } from '../panel/activity/mentions.ts';
import { DB } from '../storage/database.ts';
import { demoRows } from '../storage/demo.ts';
import { whenLoaded } from '../storage/demo-value.ts';
import { KEPT } from '../storage/kept.ts';

/** Gives a person's new name to what they have written, done and attached, and to comments that mention them. */
function renameAuthor({ c, h, f }: Meta, from: string, to: string): boolean {
  const own = [...c, ...h, ...f].filter(({ who }) => who === from);
  for (const entry of own) entry.who = to;
  const about = c.filter(({ text }) => text !== renameMentioned(text, from, to));
  for (const comment of about) comment.text = renameMentioned(comment.text, from, to);
  return own.length + about.length > 0;
}

const namesPeople = ({ t, ref, past }: AnyField): boolean =>
  !past && (t === 'user' || t === 'users' || ref === 'employee');

/** Replaces a person's name wherever the person is named. Returns in how many places of records. */
export function xRenamePerson(from: string, to: string): number {
  if (!from || !to || from === to) return 0;
  const places = replaceName({ holds: namesPeople, from, to });
  for (const [key, meta] of META) {
    if (renameAuthor(meta, from, to)) DB.save(...unkey(key), []);
  }
  for (const entry of TRASH) {
    const isOwn = entry.who === from;
    if (isOwn) entry.who = to;
    if ((entry.m && renameAuthor(entry.m, from, to)) || isOwn) DB.save(entry.t, idOf(entry.t, entry.r));
  }
  return places;
}

// The demo data of a new day name people as they were called at first.
whenLoaded(() => {
  if (![...KEPT.values()].some(({ t, r }) => t === 'employee' && r?.name)) return;
  for (const [id, { name }] of demoRows('employee')) {
    const now = xGet('employee', id)?.name;
    if (!now || now === name || PEOPLE.some((person) => person.name === name)) continue;
    for (const { type, rows } of persisted())
      for (const r of rows()) rename(type, r, { holds: namesPeople, from: String(name), to: now });
  }
});
