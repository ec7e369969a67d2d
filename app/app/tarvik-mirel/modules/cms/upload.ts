import { MEDIA } from '#data';
import { dateStr, S, toast } from '#kit';
import { fsize } from '#records';
import { refresh } from '#shell';

/** The longer side of a picture as the library shows it, in pixels. */
const SIDE = 800;

/** The address of a small copy: the photos of a camera would take the page hundreds of megabytes. */
async function copyOf(file: File): Promise<string> {
  const image = new Image();
  image.src = URL.createObjectURL(file);
  try {
    await new Promise((resolve, reject) => Object.assign(image, { onload: resolve, onerror: reject }));
    const scale = Math.min(1, SIDE / Math.max(image.width, image.height));
    const [width, height] = [Math.ceil(image.width * scale), Math.ceil(image.height * scale)];
    // From the file itself, a picture is decoded while the page goes on; only drawings need their element.
    const small = await createImageBitmap(file.type === 'image/svg+xml' ? image : file, {
      resizeWidth: width,
      resizeHeight: height,
      resizeQuality: 'high',
    });
    const canvas = new OffscreenCanvas(width, height);
    canvas.getContext('2d')!.drawImage(small, 0, 0);
    return URL.createObjectURL(await canvas.convertToBlob({ type: 'image/webp' }));
  } finally {
    URL.revokeObjectURL(image.src);
  }
}

async function add(file: File): Promise<void> {
  const { name, size } = file;
  try {
    const src = await copyOf(file);
    MEDIA.unshift({ n: name, c: '#334155', i: 'image', sz: fsize(size), d: dateStr(0), src });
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
