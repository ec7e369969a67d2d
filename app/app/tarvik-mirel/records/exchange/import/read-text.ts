/** So many bytes are read at a time, so that a large file doesn't hold up the page. */
const PIECE = 1 << 19;

type Tell = (percent: number) => unknown;

async function decode(file: Blob, encoding: string, tell?: Tell): Promise<string> {
  const decoder = new TextDecoder(encoding, { fatal: true });
  let text = '';
  for (let at = 0; at < file.size; at += PIECE) {
    text += decoder.decode(await file.slice(at, at + PIECE).arrayBuffer(), { stream: true });
    // Nobody waits for it any more.
    if (tell?.((100 * at) / file.size) === false) return text;
  }
  return text + decoder.decode();
}

/**
 * The text of a file in whichever encoding spreadsheet programs have saved it: UTF-8, UTF-16, or the old Russian one.
 * Fails for a workbook, a picture and the like.
 */
export async function readText(file: Blob, tell?: Tell): Promise<string> {
  const [first, second] = new Uint8Array(await file.slice(0, 2).arrayBuffer());
  if (first === 0xff && second === 0xfe) return decode(file, 'utf-16le', tell);
  const text = await decode(file, 'utf-8', tell).catch(() => decode(file, 'windows-1251', tell));
  if (text.includes('\0')) throw new TypeError('not a text');
  return text;
}
