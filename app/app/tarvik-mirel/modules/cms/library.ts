import { MEDIA, type Media } from '#data';
import { demoValue, freshId, keptTable } from '#records';

const change = keptTable('media', MEDIA, 'id', ['n']);

/** Each picture is kept by itself: all together would be written anew whenever one comes. */
const pictureOf = (id: string) => demoValue(`picture:${id}`, '');

/** All files, the newest first. */
export const library = (): Media[] => MEDIA.toSorted((a, b) => b.at - a.at);

/** Adds a picture by the address that holds it. */
export function addFile(file: Pick<Media, 'n' | 'sz'>, picture: string): void {
  const id = freshId('m');
  pictureOf(id).set(picture);
  change(id, { id, c: '#334155', i: 'image', at: Date.now(), ...file });
}

export function deleteFile({ id }: Media): void {
  change(id, null);
  if (pictureOf(id).get()) pictureOf(id).set('');
}

/** Short names for the addresses, which are as long as the pictures are large. */
const short = new Map<string, string>();

/** Where the page finds the picture of an uploaded file. */
export function sourceOf({ id }: Media): string | undefined {
  const address = pictureOf(id).get();
  if (!address) return;
  const known = short.get(id);
  if (known) return known;
  const bytes = Uint8Array.from(atob(address.split(',')[1]), (letter) => letter.charCodeAt(0));
  const source = URL.createObjectURL(new Blob([bytes]));
  short.set(id, source);
  return source;
}
