import { plural } from '#kit';
import type { Change } from '../descriptor/descriptor.ts';
import type { AnyField } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { persisted } from './database.ts';

/** Replaces a name in all fields of that kind, in the records of every type. Returns in how many places. */
export function replaceName(holds: (f: AnyField) => boolean, from: string, to: string): number {
  let places = 0;
  for (const { fields, rows } of persisted())
    for (const { k } of fields.filter(holds))
      for (const r of rows()) {
        const value = r[k];
        if (value === from) r[k] = to;
        else if (Array.isArray(value) && value.includes(from)) r[k] = value.map((name) => (name === from ? to : name));
        else continue;
        places++;
      }
  return places;
}

/** References that keep a record's name follow when it changes, unless another record still bears the old one. */
export function followName(type: string, { k, from, to }: Change): number {
  const { tk, rows } = ENT[type]!;
  if (k !== tk || !from || !to || rows().some((r) => r[k] === from)) return 0;
  return replaceName(({ ref, vkey }) => ref === type && vkey === k, String(from), String(to));
}

/** "записи" or "записях", for "Имя обновлено в 5 записях". */
export const inRecords = (n: number): string => `${n} ${plural(n, 'записи', 'записях', 'записях')}`;
