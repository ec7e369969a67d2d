/*
 * Tests the media library and the list of sites, mostly with files made on the spot. A file goes
 * through the input of the drop zone, is read as a picture and then joins the front of the
 * library, so tests poll the list until it has arrived. The demo files are noted by a copy of
 * their list while the module loads, which later gives the names expected after deletions. Records
 * are reset and the first file is selected before each test.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { MEDIA, SITES } from '#data';
import { $, $$ } from '#kit';
import '#kit/styles.css';
import '#modules/cms/cms.ts';
import { deleteFile, library } from '#modules/cms/library.ts';
import '#modules/styles.css';
import '#record-types/content/post.ts';
import { DB, xCreate } from '#records';
import '#records/styles.css';
import { go } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const demo = [...MEDIA];

beforeAll(() => DB.init());
beforeEach(() => {
  DB.reset();
  start('cms', { tab: 'media', mediaSel: 0 });
});

/**
 * Makes a real PNG of the given size, so that the upload can decode it.
 */
async function picture(name: string, width = 40, height = 30): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')!.fillRect(0, 0, width, height);
  return new File([await canvas.convertToBlob()], name, { type: 'image/png' });
}

/**
 * Text under a name and type of one's choice. With an image type, the fault shows only when the
 * file is decoded.
 */
const junk = (name: string, type: string) => new File(['не картинка'], name, { type });
const upload = (...files: File[]) => userEvent.upload($('.drop-zone input')!, files);
const listed = () => $$('.library b').map((el) => el.textContent);
const told = () => $$('.toast').map((el) => el.textContent.trim());
const altText = () => page.getByRole('textbox', { name: 'Альт-текст' });

test('of the files that are dropped the pictures join the library, and a damaged one is said', async () => {
  const film = junk('film.mp4', 'video/mp4');
  await upload(film);
  expect(told()).toEqual(['Среди этих файлов нет изображений']);
  await upload(await picture('a.png'), film, junk('b.png', 'image/png'), await picture('c.png'));
  await expect.poll(told).toContain('Файл «b.png» не удалось прочитать как изображение');
  // Sorted, because the order in which the pictures arrive is left open. The list grows from 8
  // files to 10, and the first of them is selected.
  await expect.poll(() => listed().slice(0, 2).sort()).toEqual(['a.png', 'c.png']);
  expect([listed().length, $('.library .on b')!.textContent]).toEqual([10, listed()[0]]);
});

test('of eight pictures the first six come, and of a large photo a small copy', async () => {
  const names = Array.from({ length: 8 }, (_, i) => `${i}.png`);
  await upload(...(await Promise.all(names.map((name) => picture(name, name === '0.png' ? 3000 : 30, 30)))));
  await expect.poll(() => listed().length).toBe(14);
  expect(listed().slice(0, 6).sort()).toEqual(names.slice(0, 6));
  const photo = $<HTMLImageElement>('img', $$('.library button')[listed().indexOf('0.png')])!;
  await photo.decode();
  // The longer side is brought down to 800: 3000 by 30 shrinks by 800/3000, which makes 800 by 8.
  // The size can be read once the picture is decoded.
  expect([photo.naturalWidth, photo.naturalHeight]).toEqual([800, 8]);
});

/** What a camera writes into a photo that was taken on its side. */
const TURNED = [
  0xff, 0xe1, 0, 34, 0x45, 0x78, 0x69, 0x66, 0, 0, 0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, 6,
  0, 0, 0, 0, 0, 0,
];

test('a photo that the camera took on its side stands upright', async () => {
  const canvas = new OffscreenCanvas(1600, 1000);
  canvas.getContext('2d')!.fillRect(0, 0, 1600, 1000);
  const photo = await canvas.convertToBlob({ type: 'image/jpeg' });
  const type = 'image/jpeg';
  // The bytes go in right after the first two, the marker with which a JPEG starts, and the
  // picture data follow unchanged.
  await upload(new File([photo.slice(0, 2), new Uint8Array(TURNED), photo.slice(2)], 'photo.jpg', { type }));
  await expect.poll(() => listed()[0]).toBe('photo.jpg');
  const copy = $<HTMLImageElement>('.library img')!;
  await copy.decode();
  // Turned upright, 1600 by 1000 becomes 1000 by 1600, and with the longer side at 800 that is 500
  // by 800.
  expect([copy.naturalWidth, copy.naturalHeight]).toEqual([500, 800]);
});

test('after a restart the library has the pictures that were uploaded, and none that were deleted', async () => {
  await upload(await picture('own.png'));
  await expect.poll(() => listed()[0]).toBe('own.png');
  // The upload stands first, so the second file is the first of the demo, which the expected list
  // leaves out.
  deleteFile(library()[1]);
  await restart();
  go('cms', 'media');
  expect(listed()).toEqual(['own.png', ...demo.slice(1).map(({ n }) => n)]);
  // Rejects if the picture can't be read, so this shows that the content was kept along with the
  // name.
  await $<HTMLImageElement>('.library img')!.decode();
});

test('a description that is being written stays with its file', async () => {
  await altText().fill('Склад ночью');
  $$('.library button')[1].click();
  await expect.element(altText()).toHaveValue('Сотрудник склада собирает заказ Tarvik Retail');
  // Nothing was pressed to save the text; going to another file and back must be enough to keep
  // it.
  $$('.library button')[0].click();
  await expect.element(altText()).toHaveValue('Склад ночью');
});

test('the file that was asked about is deleted, even if others have come meanwhile; without any, one can be uploaded', async () => {
  $$('.library button')[2].click();
  $('[data-a=mediaDel]')!.click();
  // The upload moves the file in question from the third place to the fourth while the dialog is
  // open. Deleting by place would now hit its neighbour.
  await upload(await picture('new.png'));
  await expect.poll(() => listed()[0]).toBe('new.png');
  $('.modal [data-a=confirmOk]')!.click();
  const rest = demo.filter((_, i) => i !== 2).map(({ n }) => n);
  expect(listed()).toEqual(['new.png', ...rest]);
  for (const file of library()) deleteFile(file);
  go('cms', 'media');
  expect($('#pane')!.textContent).toContain('В медиатеке пока пусто');
  await upload(await picture('first.png'));
  await expect.poll(listed).toEqual(['first.png']);
});

test('a new site is not said to work before its domain is connected', () => {
  xCreate('site', { d: 'blog.example.com', n: 'Блог' });
  go('cms', 'sites');
  const card = $$('#pane .panel').find((el) => el.textContent.includes('blog.example.com'))!;
  expect($('.pill', card)!.textContent).toBe('Не подключён');
  expect($('.stats div:last-child dd', card)!.textContent).toBe('—');
  // The site is known by its domain as its id, and is taken out again so that the list is as
  // before.
  SITES.splice(
    SITES.findIndex(({ id }) => id === 'blog.example.com'),
    1,
  );
});
