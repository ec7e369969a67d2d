/*
 * Turns the records of a list into a CSV or JSON file and offers this in a menu. Each menu item
 * carries the type, format and scope as data, from which the export action finds the list again
 * and hands it to `xExport`. Both formats take their columns from the same choice of fields and
 * put the record's key first.
 */
import { A, count, inSentence, menuHTML, mobileOn, openPop, toast } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xAudit } from '../engine/journal.ts';
import type { List } from '../list/pipeline/list.ts';
import { forget, xlRows } from '../list/pipeline/rows.ts';
import { selected } from '../list/selection/selected.ts';
import { xl } from '../list/state.ts';
import { idLabel, xCsvVal } from './cells.ts';
import { toCSV } from './csv.ts';
import { fileStamp, saveFile } from './save-file.ts';

const rowCount = (n: number): string => count(n, 'строка', 'строки', 'строк');

/** The fields that leave the system. Secrets don't. */
const exported = (type: string): AnyField[] => {
  const { fields, key } = ENT[type]!;
  // The key is left out because both writers add it themselves. `csv: false` keeps a field out,
  // while a function there formats its cell in `xCsvVal`.
  return fields.filter((f) => f.t !== 'secret' && f.csv !== false && f.k !== key);
};

function asCSV(type: string, rows: readonly Row[]): string {
  const d = ENT[type]!;
  const fields = exported(type);
  // Headings and cells run over the same `fields`, which keeps the columns aligned.
  return toCSV(
    [idLabel(d), ...fields.map(({ l }) => l)],
    rows.map((r) => [r[d.key], ...fields.map((f) => xCsvVal(f, r[f.k], r))]),
  );
}

function asJSON(type: string, rows: readonly Row[]): string {
  const keys = [ENT[type]!.key, ...exported(type).map(({ k }) => k)];
  // Values go out as the record holds them, not as cell texts; a key whose value is undefined is
  // missing from its object.
  return JSON.stringify(
    rows.map((r) => Object.fromEntries(keys.map((k) => [k, r[k]]))),
    null,
    2,
  );
}

/** Saves the selected records of a list, or all that it shows, as a file. */
export function xExport(list: List, scope: string | undefined, format: string | undefined): void {
  const { type } = list;
  const { many, file = type } = ENT[type]!;
  // The list may be on no screen now, and so not know of the latest changes.
  forget(list);
  // Any scope but "sel" means the rows under the current filters, so the JSON item, which passes
  // none, ignores a selection.
  const rows = scope === 'sel' ? selected(list) : xlRows(list);
  const name = `${file}-${fileStamp()}`;
  if (!rows.length) toast('Нечего выгружать', 'warn');
  else if (format === 'json') void saveFile(`${name}.json`, asJSON(type, rows));
  else {
    void saveFile(`${name}.csv`, asCSV(type, rows));
    xAudit(`Выгрузил ${inSentence(many)}${mobileOn() ? ' с телефона' : ''}`, `${rowCount(rows.length)}, CSV`);
  }
}

A.xlExport = ({ dataset: { t = '', scope, fmt } }) => xExport(xl(t), scope, fmt);

A.xlExportMenu = (button) => {
  const { t = '' } = button.dataset;
  const list = xl(t);
  const { size } = list.sel;
  const item = (label: string, sub: string, icon: string, fmt: string, scope?: string) => ({
    label,
    sub,
    icon,
    a: 'xlExport',
    data: { t, fmt, scope },
  });
  // The counts are those at opening; `xExport` gathers the rows anew on the click.
  openPop(
    button,
    menuHTML([
      { head: 'Экспорт' },
      item('CSV для Excel', `${rowCount(xlRows(list).length)} по текущим фильтрам`, 'table', 'csv'),
      ...(size ? [item('Только выбранные, CSV', rowCount(size), 'check', 'csv', 'sel')] : []),
      item('JSON', 'Для разработчиков и API', 'code', 'json'),
    ]),
    { w: 300, align: 'right' },
  );
};
