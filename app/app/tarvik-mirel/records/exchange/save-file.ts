import { isoDay, toast } from '#kit';

/**
 * Services that the program around the page grants by name, when it has them. Asking for one that it knows nothing of
 * fails with the code "not_declared".
 */
export interface HostServices {
  /** Fails with the code "declined" or "rate_limited". */
  downloads: { save(file: { filename: string; data: string | Blob }): Promise<unknown> };
}

declare global {
  /** The bridge of the phone's app: stores a text and returns the place. */
  var TVKAndroid: { save?(name: string, text: string): string | null | undefined } | undefined;
  var claude: { use?<K extends keyof HostServices>(service: K): Promise<HostServices[K] | undefined> } | undefined;
}

const TYPES: Record<string, string> = {
  csv: 'text/csv;charset=utf-8',
  json: 'application/json',
  htm: 'text/html;charset=utf-8',
  html: 'text/html;charset=utf-8',
};

const FAILED = 'Не удалось сохранить файл';

/** Each way to save a file tells how it went. One that says nothing, or breaks, leaves it to the next. */
type Way = (name: string, content: string | Blob) => boolean | undefined | Promise<boolean | undefined>;

const byPhone: Way = (name, content) => {
  const bridge = globalThis.TVKAndroid;
  if (!bridge?.save || typeof content !== 'string') return;
  const place = bridge.save(name, content);
  if (place) toast(`Файл «${name}» сохранён в ${place}`);
  else toast(FAILED, 'err');
  return !!place;
};

const byHost: Way = async (name, content) => {
  if (!globalThis.claude?.use) return;
  const downloads = await globalThis.claude.use('downloads');
  if (!downloads) {
    toast('Скачивание недоступно в этом просмотре', 'warn');
    return false;
  }
  try {
    await downloads.save({ filename: name, data: content });
    toast(`Файл «${name}» сохранён`);
    return true;
  } catch (error) {
    const { code } = error as { code?: string };
    if (code === 'declined') toast('Сохранение отменено', 'info');
    else if (code === 'rate_limited') toast('Подтвердите предыдущее сохранение и попробуйте снова', 'warn');
    else toast(code ? `${FAILED} (${code})` : FAILED, 'err');
    return false;
  }
};

const byDownload: Way = (name, content) => {
  const type = TYPES[name.split('.').at(-1)!.toLowerCase()] ?? 'text/plain;charset=utf-8';
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content instanceof Blob ? content : new Blob([content], { type }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 4000);
  toast(`Файл «${name}» сохранён`);
  return true;
};

/** What Windows allows in no file name. */
const BARRED = /[\\/:*?"<>|]/g;

/** Saves a file that the page has made, or one that the user has attached. A message tells how it went; so does the result. */
export async function saveFile(wanted: string, content: string | Blob): Promise<boolean> {
  const name = wanted.replace(BARRED, '_');
  for (const save of [byPhone, byHost, byDownload]) {
    try {
      const isSaved = await save(name, content);
      if (isSaved !== undefined) return isSaved;
    } catch (error) {
      if ((error as { code?: string }).code !== 'not_declared') console.error('save', error);
    }
  }
  toast(FAILED, 'err');
  return false;
}

/** Today for names of files: "2026-10-18". */
export const fileStamp = (): string => isoDay(new Date());
