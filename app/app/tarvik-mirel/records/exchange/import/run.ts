import { inSentence } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { oneGo, xAudit } from '../../engine/journal.ts';
import { idOf } from '../../engine/lookup.ts';
import { xCreate } from '../../engine/operations/create.ts';
import { enter } from '../../engine/operations/enter.ts';
import { xRedraw } from '../../engine/redraw.ts';
import type { ImportRow, OnTwin } from './read-rows.ts';

/** What an import has written. */
export interface ImportResult {
  /** The ids of the new records. */
  made: string[];
  /** The types and ids of what the rows have brought along, like the company of a deal. */
  along: [type: string, id: string][];
  updated: number;
  skipped: number;
}

/**
 * Writes the rows that nothing is wrong with, and tells on the way how far it is, in per cent. New records stand in the
 * order of the file.
 */
export function* importRows(type: string, rows: readonly ImportRow[], onTwin: OnTwin): Generator<number, ImportResult> {
  const d = ENT[type]!;
  const made: string[] = [];
  const along: ImportResult['along'] = [];
  const options = {
    src: 'import',
    quiet: true,
    silent: true,
    norefresh: true,
    along: (t: string, id: string) => along.push([t, id]),
  } as const;
  const isUpdate = ({ twin }: ImportRow) => !!twin && onTwin === 'update';
  const ready = rows.filter(({ wrong, twin }) => !wrong.length && !(twin && onTwin === 'skip'));
  const news = ready.filter((row) => !isUpdate(row));
  // Where each new record goes to the top of its table, the last one comes first.
  if (!d.append) news.reverse();
  const go = oneGo();
  let done = 0;
  for (const row of [...ready.filter(isUpdate), ...news]) {
    const { values, twin, wrong } = row;
    yield (100 * done) / ready.length;
    try {
      go.run(() => {
        if (!isUpdate(row)) made.push(idOf(type, xCreate(type, values, options)));
        else if (!enter(type, idOf(type, twin!), values, options)) throw new Error('gone');
      });
      done++;
    } catch (error) {
      console.error('import', error);
      wrong.push('не удалось сохранить');
    }
  }
  go.end();
  const result = { made, along, updated: done - made.length, skipped: rows.length - done };
  xAudit(
    `Импортировал ${inSentence(d.many)}`,
    `создано ${made.length}, обновлено ${result.updated}, пропущено ${result.skipped}`,
  );
  for (const id of made) xRedraw(type, id);
  xRedraw();
  return result;
}
