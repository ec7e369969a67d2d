import { ME } from '#data';
import { $, count, toast } from '#kit';
import { guard } from '../../engine/allow.ts';
import { xLog } from '../../engine/history.ts';
import { freshId } from '../../engine/ids.ts';
import { xGet } from '../../engine/lookup.ts';
import { type FileEntry, xMeta } from '../../engine/meta.ts';
import { XS } from '../../engine/state.ts';
import { onRecord } from '../../list/row/record-of.ts';
import { DB } from '../../storage/database.ts';
import { shown, xdRender } from '../shown.ts';
import { keepContent } from './contents.ts';

/** What was attached since the page was opened, by the file's id. */
export const XFILES = new Map<string, File>();

const LIMIT = 50 * 1024 * 1024;

/** Keeps what is in a file that was attached, and says so when there is no room for it. */
async function keep(type: string, id: string, { id: fid, name }: FileEntry): Promise<void> {
  const isKept = await keepContent(fid, XFILES.get(fid)!);
  const entry = xMeta(type, id).f.find((one) => one.id === fid);
  if (isKept && entry) {
    entry.kept = true;
    DB.save(type, id);
  } else if (entry && XS.persist) toast(`В браузере нет места: «${name}» можно скачать, пока окно открыто`, 'warn');
}

/** Attaches a file to a record. It arrives little by little, as it would over a network. */
function upload(type: string, id: string, file: File): void {
  const { name, size } = file;
  const entry: FileEntry = { id: freshId('f'), name, size, who: ME.name, at: Date.now(), up: 0, own: true };
  xMeta(type, id).f.unshift(entry);
  XFILES.set(entry.id, file);
  void keep(type, id, entry);
  const timer = setInterval(() => {
    entry.up = Math.min(100, entry.up! + 18 + Math.random() * 30);
    if (entry.up === 100) {
      clearInterval(timer);
      delete entry.up;
      if (xMeta(type, id).f.includes(entry) && xGet(type, id)) xLog(type, id, { k: 'file', name });
      DB.save(type, id);
    }
    // By then somebody may look at something else.
    if (!entry.up || $(`[data-id="${entry.id}"]`)) xdRender();
  }, 220);
}

/** Attaches the chosen files to the record and shows how they arrive. */
onRecord('xdUpload', (t, id, el) => {
  const input = el as HTMLInputElement;
  const files = [...input.files!];
  // So that the same file can be chosen again.
  input.value = '';
  if (!guard(t, 'edit', xGet(t, id))) return;
  const small = files.filter(({ size }) => size <= LIMIT);
  for (const file of files) if (file.size > LIMIT) toast(`«${file.name}» больше 50 МБ`, 'warn');
  if (!small.length) return;
  for (const file of small) upload(t, id, file);
  const panel = shown();
  if (panel?.drawer.contains(el)) panel.tab = 'files';
  xdRender();
  toast(`Загружаю ${small.length > 1 ? count(small.length, 'файл', 'файла', 'файлов') : `«${small[0].name}»`}`, 'info');
});
