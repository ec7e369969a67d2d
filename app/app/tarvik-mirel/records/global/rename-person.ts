import { toast } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { DB } from '../engine/database.ts';
import { inRecords, replaceName } from '../engine/names.ts';

/** Replaces a person's name wherever records name the person. Returns in how many places. */
export function xRenamePerson(from: string, to: string): number {
  if (!from || !to || from === to) return 0;
  const places = replaceName(({ t }) => t === 'user' || t === 'users', from, to);
  DB.save();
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
