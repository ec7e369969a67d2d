import { S, toast } from '#kit';
import { refresh } from '#shell';
import { addFile } from './library.ts';
import { addressOf, smallCopy } from './small-copy.ts';

/** The longer side of a picture as the library shows it, in pixels. */
const SIDE = 800;

async function add(file: File): Promise<void> {
  const { name, size } = file;
  try {
    addFile({ n: name, sz: size }, await addressOf(await smallCopy(file, SIDE)));
    S.mediaSel = 0;
    refresh();
    toast(`Файл «${name}» загружен, Mirel добавил альт-текст`);
  } catch {
    toast(`Файл «${name}» не удалось прочитать как изображение`, 'err');
  }
}

/** Adds pictures to the media library, at most six at once. */
export function addMedia(files: readonly File[]): void {
  const pictures = files.filter(({ type }) => type.startsWith('image/'));
  const coming = setTimeout(toast, 300, 'Изображения загружаются', 'info');
  Promise.all(pictures.slice(0, 6).map(add)).finally(() => clearTimeout(coming));
  if (files.length && !pictures.length) toast('Среди этих файлов нет изображений', 'warn');
}
