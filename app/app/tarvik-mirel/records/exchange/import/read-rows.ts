import { roleLc } from '#kit';
import type { Ent } from '../../descriptor/descriptor.ts';
import type { FormState, Row } from '../../descriptor/field.ts';
import { xCheck } from '../../editing/check.ts';
import { idOf } from '../../engine/lookup.ts';
import { can } from '../../engine/rights.ts';
import { emptyOf } from '../../fields/empty.ts';
import { xDefaults } from '../../form/body.ts';
import { cellReader, xCsvVal } from '../cells.ts';

/** A row of the file, with its number there. */
export interface FileRow {
  at: number;
  cells: readonly string[];
}

/** What a row of the file comes to. */
export interface ImportRow extends FileRow {
  /** All of a new record, or what changes in the one that exists. */
  values: Row;
  /** The record that exists already. */
  twin?: Row;
  /** What is wrong with it; such a row isn't imported. */
  wrong: string[];
}

/** What becomes of rows whose record exists already. */
export type OnTwin = 'skip' | 'update' | 'create';

const low = (value: unknown): string => String(value ?? '').toLowerCase();

/** What is wrong with a record, by field, as its form would say it; repeated values are left to the user. */
function problems(d: Ent, r: Row, form: FormState): Record<string, string | undefined> {
  const fields = d.fields.filter((f) => !f.calc && !f.ro && !f.editOnly && f.form !== false && (!f.when || f.when(r)));
  const found = fields.map((f) => [f.k, xCheck({ ...f, uniq: false }, r[f.k], r, form)]);
  return { ...Object.fromEntries(found), ...d.check?.(r, form) };
}

/** Reads the rows of a file into records. `map` names the field of each column, or is empty where there is none. */
export function readRows(d: Ent, rows: readonly FileRow[], map: readonly string[], onTwin: OnTwin): ImportRow[] {
  const { type, dupKey } = d;
  const columns = map.flatMap((k, i) => {
    const f = d.F[k];
    return f ? [{ i, f, read: cellReader(f) }] : [];
  });
  // Of several records with the same value, the first counts.
  const twins = new Map(
    dupKey
      ? d
          .rows()
          .map((r) => [low(r[dupKey]), r] as const)
          .reverse()
      : [],
  );
  const updated = new Set<Row>();

  return rows.map(({ at, cells }) => {
    const text = (i: number): string => cells[i]?.trim() ?? '';
    const given: Row = {};
    const unknown: Record<string, string> = {};
    for (const { i, f, read } of columns) {
      if (!text(i)) continue;
      const value = read(text(i), given);
      if (value === undefined) unknown[f.k] = `нет значения «${text(i)}»`;
      else given[f.k] = value;
    }

    const twin = dupKey && given[dupKey] ? twins.get(low(given[dupKey])) : undefined;
    const old = onTwin === 'create' ? undefined : twin;
    const values = old ? {} : { ...xDefaults(d), ...given };
    if (old) {
      // What the file says as the record does stays as it is there, which may be more exact.
      for (const { i, f } of columns)
        if (text(i) === xCsvVal(f, old[f.k], old).trim() && !updated.has(old)) delete unknown[f.k];
        else values[f.k] = text(i) ? given[f.k] : emptyOf(f);
      updated.add(old);
    }

    const form: FormState = old ? { t: type, id: idOf(type, old), mode: 'edit' } : { t: type, mode: 'create' };
    const wrong = { ...problems(d, { ...old, ...values }, form), ...unknown };
    // What is wrong with the record already doesn't keep the rest from being written.
    const known = old ? problems(d, old, form) : {};
    const messages = Object.entries(wrong).flatMap(([k, message]) =>
      message && (k in values || message !== known[k]) ? [`${d.F[k]?.l ?? k}: ${roleLc(message)}`] : [],
    );
    if (old && !can(type, 'edit', old)) messages.push('эту запись изменяют другие');
    return { at, cells, values, twin, wrong: messages };
  });
}
