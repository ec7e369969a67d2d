import { plural, toast } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { DB, persisted } from '../engine/database.ts';

/** Replaces a person's name wherever records name the person. Returns in how many places. */
export function xRenamePerson(from: string, to: string): number {
  if (!from || !to || from === to) return 0;
  let places = 0;
  for (const { fields, rows } of persisted())
    for (const { k, t } of fields)
      for (const r of t === 'user' || t === 'users' ? rows() : []) {
        const value = r[k];
        if (value === from) r[k] = to;
        else if (Array.isArray(value) && value.includes(from)) r[k] = value.map((name) => (name === from ? to : name));
        else continue;
        places++;
      }
  DB.save();
  return places;
}

/** "записи" or "записях", for "Имя обновлено в 5 записях". */
export const inRecords = (n: number): string => `${n} ${plural(n, 'записи', 'записях', 'записях')}`;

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
