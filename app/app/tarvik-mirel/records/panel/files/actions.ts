/*
 * Downloads and deletes the files of a record. A download tries the content in memory, then the
 * browser's storage, and otherwise falls back to a demo text or a message. A deletion takes effect
 * at once, and its toast offers to undo it.
 */
import { dropSecondClick, toast } from '#kit';
import { guard } from '../../engine/allow.ts';
import { xLog } from '../../engine/history.ts';
import { xGet } from '../../engine/lookup.ts';
import { xMeta } from '../../engine/meta.ts';
import { undoToast } from '../../engine/undo.ts';
import { saveFile } from '../../exchange/save-file.ts';
import { onRecord } from '../../list/row/record-of.ts';
import { DB } from '../../storage/database.ts';
import { cardAction, xdRender } from '../shown.ts';
import { keptContent } from './contents.ts';
import { XFILES } from './upload.ts';

const READABLE = /\.(txt|md|csv|json|html)$/i;

onRecord('xdFileGet', async (t, id, { dataset: { fid = '' } }) => {
  const file = xMeta(t, id).f.find((one) => one.id === fid);
  if (!file) return;
  const content = XFILES.get(fid) ?? (file.kept && (await keptContent(fid)));
  if (content) return saveFile(file.name, content);
  // A file that somebody attached must stop here, or the next line could save a demo text under
  // its name.
  if (file.own) return toast(`Содержимое файла «${file.name}» не сохранилось`, 'warn');
  if (READABLE.test(file.name)) return saveFile(file.name, `Демо-файл из прототипа Tarvik Mirel: ${file.name}`);
  toast('Это демонстрационный файл: в прототипе его содержимого нет', 'info');
});

cardAction('xdFileDel', (t, id, { dataset: { fid } }) => {
  // A function, so that undo works on the list that the record has by then.
  const files = () => xMeta(t, id).f;
  const at = files().findIndex((file) => file.id === fid);
  if (at < 0 || !guard(t, 'edit', xGet(t, id))) return;
  const [file] = files().splice(at, 1);
  xLog(t, id, { k: 'unfile', name: file.name });
  undoToast(`Файл «${file.name}» удалён`, () => {
    // The entry returns to its old index: removed from 2, it goes back to 2, or to the end if the
    // list has become shorter.
    files().splice(at, 0, file);
    DB.save(t, id);
    xdRender();
  });
  // The next file has come beneath the pointer.
  dropSecondClick();
});
