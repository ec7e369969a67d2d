import { ME } from '#data';
import { A, bizTileOf, dropZone, html, type Markup, photoOf, store, toast } from '#kit';
import { OWNER } from '#record-types/access/user.ts';
import { guardChange } from '#records';
import { holdingTile, refresh, updSide } from '#shell';
import { addressOf, smallCopy } from '../cms/small-copy.ts';

/** The photos of users and the holding's logo, once they have been uploaded, as addresses that hold the picture itself. */
const pictures = store.get<Record<string, string | undefined>>('pictures', {});

/** The name of the present user's photo among them. */
const photo = (): string => (ME.id === OWNER ? 'photo' : `photo-${ME.id}`);

/** Styles name a picture by a property, since its address is long and it stands on the page many times. */
function provide(): void {
  for (const [name, address] of Object.entries(pictures))
    document.documentElement.style.setProperty(`--${name}`, `url(${address})`);
}
provide();

const shown = (name: string): string | undefined => pictures[name] && `var(--${name}) center / cover`;

photoOf.now = (person) => (person === ME.name ? shown(photo()) : undefined);

holdingTile.wrap((inner) => (size) => {
  const color = shown('logo');
  return color ? bizTileOf({ short: '', color }, size) : inner(size);
});

const SIDE = 160;
const LIMIT = 5 * 2 ** 20;

async function upload(name: string, input: HTMLInputElement, done: string): Promise<unknown> {
  const file = input.files?.[0];
  // The same file can then be chosen again.
  input.value = '';
  if (!file) return;
  if (file.size > LIMIT) return toast(`«${file.name}» больше 5 МБ`, 'warn');
  try {
    const address = await addressOf(await smallCopy(file, SIDE));
    // Another window may have changed the other picture.
    Object.assign(pictures, store.get('pictures', {}), { [name]: address });
  } catch {
    return toast(`Файл «${file.name}» не удалось прочитать как изображение`, 'err');
  }
  store.set('pictures', pictures);
  provide();
  updSide();
  refresh();
  return toast(done);
}

A.photoSet = (input: HTMLInputElement) => upload(photo(), input, 'Фото обновлено');
A.logoSet = (input: HTMLInputElement) => {
  if (guardChange('security')) return upload('logo', input, 'Логотип обновлён');
};

/** A picture as it is now, and the place for another one. */
export const pictureField = (now: Markup, action: string, label: string): Markup =>
  html`<div class="row" style="gap:var(--gap)">${now}<div class="grow">${dropZone(
    action,
    html`<b>${label}</b><small>JPG или PNG до 5 МБ</small>`,
    { accept: 'image/jpeg, image/png' },
  )}</div></div>`;
