import { toast } from '#kit';
import type { AnyField } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { META, type Meta, unkey } from '../engine/meta.ts';
import { inRecords, replaceName } from '../engine/names.ts';
import { TRASH } from '../engine/trash.ts';
import { renameMentioned } from '../panel/activity/mentions.ts';
import { DB } from '../storage/database.ts';

/** Gives a person's new name to what they have written, done and attached, and to comments that mention them. */
function renameAuthor({ c, h, f }: Meta, from: string, to: string): boolean {
  const own = [...c, ...h, ...f].filter(({ who }) => who === from);
  for (const entry of own) entry.who = to;
  const about = c.filter(({ text }) => text !== renameMentioned(text, from, to));
  for (const comment of about) comment.text = renameMentioned(comment.text, from, to);
  return own.length + about.length > 0;
}

/** Replaces a person's name wherever the person is named. Returns in how many places of records. */
export function xRenamePerson(from: string, to: string): number {
  if (!from || !to || from === to) return 0;
  const holds = ({ t, ref, past }: AnyField) => !past && (t === 'user' || t === 'users' || ref === 'employee');
  const places = replaceName({ holds, from, to });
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

const employee = ENT.employee;
if (employee) {
  const inner = employee.onUpdate;
  employee.onUpdate = (r, changes, options) => {
    inner?.(r, changes, options);
    const name = changes.find(({ k }) => k === 'name');
    const places = name ? xRenamePerson(String(name.from), String(name.to)) : 0;
    if (places) toast(`Имя обновлено ещё в ${inRecords(places)}: сделки, задачи, заявки`, 'info');
  };
}
