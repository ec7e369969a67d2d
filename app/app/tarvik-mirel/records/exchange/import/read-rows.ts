import { inSentence } from '#kit';
import type { Ent } from '../../descriptor/descriptor.ts';
import type { AnyField, FormState, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xCheck } from '../../editing/check.ts';
import { idOf } from '../../engine/lookup.ts';
import { beginsAt, noWay } from '../../engine/process.ts';
import { can } from '../../engine/rights.ts';
import { takenBy } from '../../engine/taken.ts';
import { emptyOf } from '../../fields/empty.ts';
import { fixedFault } from '../../fields/fixed.ts';
import { xDefaults } from '../../form/body.ts';
import { cellReader, idLabel, xCsvVal } from '../cells.ts';
import type { TableRow } from '../csv.ts';
import { comesFrom, isRounded, low } from '../names.ts';
import { isImported } from './columns.ts';
import { recordsBy, type Twin, twinFinder } from './twins.ts';

/** What a row of the file comes to. */
export interface ImportRow extends TableRow, Twin {
  /** All of a new record, or what changes in the one that exists. */
  values: Row;
  /** What is wrong with it; such a row isn't imported. */
  wrong: string[];
}

/** What becomes of rows whose record exists already. */
export type OnTwin = 'skip' | 'update' | 'create';

/** Whether other records refer to one of this type by what it has in the field. Two of one name would be mixed up. */
const isName = ({ type }: Ent, { k, uniq }: AnyField): boolean =>
  !!uniq && Object.values(ENT).some((d) => d?.fields.some(({ ref, vkey }) => ref === type && vkey === k));

/** What is wrong with a record, by field, as its form would say it; most repeated values are left to the user. */
function problems(d: Ent, fields: readonly AnyField[], r: Row, form: FormState): Record<string, string | undefined> {
  const found = fields.filter((f) => !f.when || f.when(r)).map((f) => [f.k, xCheck(f, r[f.k], r, form)]);
  return { ...Object.fromEntries(found), ...d.check?.(r, form) };
}

/**
 * What the file says of a record although no form would let it, by field. As long as that changes no figures of others, a
 * record may come as it stands in the books of another system.
 */
function barred({ type, F, status, adds }: Ent, values: Row, old?: Row): Record<string, string> {
  const wrong: Record<string, string> = {};
  if (!adds) return wrong;
  for (const k in old ? values : {}) {
    const fault = F[k] && fixedFault(F[k], old!);
    if (fault) wrong[k] = fault;
  }
  const to = status && String(values[status.k] ?? '');
  if (!to) return wrong;
  if (old) wrong[status.k] ||= noWay(type, old, to);
  else if (!beginsAt(type, values, to)) wrong[status.k] = 'Новая запись так не начинается';
  return wrong;
}

/**
 * Reads the rows of a file into records, and tells on the way how far it is, in per cent. `map` names the field of each
 * column, or is empty where there is none.
 */
export function* readRows(
  d: Ent,
  head: readonly string[],
  rows: readonly TableRow[],
  map: readonly string[],
  onTwin: OnTwin,
): Generator<number, ImportRow[]> {
  const { type, key } = d;
  const columns = map.flatMap((k, i) => {
    const f = d.F[k];
    if (!f || !isImported(f)) return [];
    const cells = rows.map(({ cells }) => cells[i] ?? '');
    return [{ i, f, read: cellReader(f, head[i], cells) }];
  });
  const entered = d.fields
    .filter((f) => !f.calc && !f.ro && !f.editOnly && f.form !== false)
    .map((f) => ({ ...f, uniq: false }));
  const ids = map.lastIndexOf(key);
  const find = twinFinder(d, rows, ids);
  const names = d.fields.filter((f) => isName(d, f)).map(({ k }) => ({ k, owners: recordsBy(d, k) }));
  const updated = new Set<Row>();
  /** The numbers of the rows in which the ids stand first. */
  const places = new Map<string, number>();

  const result: ImportRow[] = [];
  for (const row of rows) {
    yield (100 * result.length) / rows.length;
    const text = (i: number): string => row.cells[i]?.trim() ?? '';
    const given: Row = {};
    const unknown: Record<string, string> = {};
    for (const { i, f, read } of columns) {
      if (!text(i)) continue;
      const value = read(text(i), given);
      if (value === undefined) unknown[f.k] = `нет значения «${text(i)}»`;
      else given[f.k] = value;
    }

    const id = text(ids);
    const { twin, by } = find(id, given);
    const old = onTwin === 'create' ? undefined : twin;
    const values = old ? {} : { ...xDefaults(d), ...given };
    if (old) {
      for (const { i, f } of columns) {
        const known = xCsvVal(f, old[f.k], old).trim();
        // The same digits may be another number, in thousands.
        const isSame =
          typeof given[f.k] === 'number'
            ? given[f.k] === old[f.k] || isRounded(text(i), known)
            : comesFrom(text(i), known);
        // What the file says as the record does stays as it is there, which may be more exact.
        if (isSame && !updated.has(old)) delete unknown[f.k];
        // Only in a table of ours does an empty cell mean that there shall be nothing.
        else if (text(i) || by === key) values[f.k] = text(i) ? given[f.k] : emptyOf(f);
      }
      updated.add(old);
    }

    const form: FormState = old ? { t: type, id: idOf(type, old), mode: 'edit' } : { t: type, mode: 'create' };
    const r = { ...old, ...values };
    const wrong = { ...problems(d, entered, r, form), ...barred(d, values, old), ...unknown };
    for (const { k, owners } of names) {
      const owner = owners.get(low(values[k]));
      if (values[k] && owner && !(old && idOf(type, owner) === idOf(type, old))) wrong[k] ||= takenBy(type, owner);
    }
    // What is wrong with the record already doesn't keep the rest from being written.
    const known = old ? problems(d, entered, old, form) : {};
    const messages = Object.entries(wrong).flatMap(([k, message]) =>
      message && (k in values || message !== known[k]) ? [`${d.F[k]?.l ?? k}: ${inSentence(message)}`] : [],
    );
    if (old && !can(type, 'edit', old)) messages.push('эту запись изменяют другие');
    if (id) {
      const place = places.get(low(id));
      if (place) messages.unshift(`${id} уже есть в строке ${place}. У новой записи оставьте «${idLabel(d)}» пустым`);
      else places.set(low(id), row.at);
    }
    if (row.cells.slice(map.length).some((cell) => cell.trim())) messages.unshift('ячеек больше, чем колонок');
    if (row.unclosed) messages.unshift('не закрыта кавычка');
    if (!messages.length && !(old && onTwin === 'skip'))
      for (const { k, owners } of names) if (values[k]) owners.set(low(values[k]), r);
    result.push({ ...row, values, twin, by, wrong: messages });
  }
  return result;
}
