import type { Ent } from '../../descriptor/descriptor.ts';
import type { AnyField } from '../../descriptor/field.ts';
import { xRows } from '../../engine/rows.ts';
import { idLabel, xCsvVal } from '../cells.ts';
import { type TableRow, toCSV } from '../csv.ts';
import { low } from '../names.ts';

/** Whether a file may fill the field: mostly what people enter in a form, but secrets don't travel in files. */
export const isImported = ({ t, calc, ro, form, imp = !calc && !ro && form !== false }: AnyField): boolean =>
  imp && t !== 'secret';

export const importable = (d: Ent): AnyField[] => d.fields.filter(isImported);

const bare = (text: string): string => text.toLowerCase().replace(/[^a-zа-яё\d]/g, '');

/** Headings that mean a type of field, whatever the field's label. */
const TYPES: Record<string, AnyField['t'] | undefined> = {
  email: 'email',
  почта: 'email',
  mail: 'email',
  телефон: 'phone',
  phone: 'phone',
  тел: 'phone',
};

/**
 * The field that a column of that heading is meant for; an empty text when there is none. The ids of an export are
 * recognised, too, whether people enter them or not.
 */
export function xMatchField(d: Ent, heading: string): string {
  const { fields, key } = d;
  if (low(heading) === low(idLabel(d))) return key;
  const name = bare(heading);
  if (!name) return '';
  const found =
    fields.find(({ l, k }) => bare(l) === name || k.toLowerCase() === name) ??
    fields.find(({ l }) => {
      const label = bare(l);
      return label.length > 3 && (label.includes(name) || name.includes(label));
    }) ??
    fields.find(({ t }) => t === TYPES[name]);
  return found && isImported(found) ? found.k : '';
}

/** Whether people enter the ids of the type. Otherwise an id in a file only says which record is meant. */
export const entersIds = (d: Ent): boolean => importable(d).some(({ k }) => k === d.key);

/** Whether none of the ids in a column is one of ours: then another program has given them, and they find nothing. */
export function areForeign(d: Ent, rows: readonly TableRow[], column: number): boolean {
  const ids = new Set(d.rows().map((r) => low(r[d.key])));
  return !rows.some(({ cells }) => ids.has(low(cells[column])));
}

/** A table to fill in. */
export const template = (d: Ent): string =>
  toCSV(
    importable(d).map(({ l }) => l),
    [],
  );

/** A few rows that show what such a table may look like. */
export function xImpSample(d: Ent): string {
  const fields = importable(d).slice(0, 8);
  const rows = d.sample?.() ?? xRows(d.type).slice(0, 4);
  return toCSV(
    fields.map(({ l }) => l),
    rows.map((r) => fields.map((f) => xCsvVal(f, r[f.k], r))),
  ).slice(1);
}
