/*
 * Drives the panel of a single record inside the running application: opening, walking, editing,
 * comments, files and status. Every test starts with the list of probes on screen and the panel
 * open on П-1. Changes of data reach the panel a little later, so tests poll for them, while
 * `xdRender` redraws at once. What belongs to a record besides its fields, such as comments, files
 * and history, is taken from `xMeta`, whose arrays tests also change directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { NOTIFS } from '#data';
import { $, $$, closeDrawer, closeModal, DRAWER, html, openModal } from '#kit';
import { META, undo, xCreate, xDelete, xGet, xMeta, xOpen, xUpdate, xView } from '#records';
import { XFILES } from '#records/panel/files/upload.ts';
import { xdRender } from '#records/panel/shown.ts';
import { go, type ModuleId, mod } from '#shell';
import { expectUsable } from '../page/usable.ts';
import { press, start, text } from '../shell/frame.ts';
import { probe } from './probe.ts';

// Gives the probes a page with a list, which walking and the return of focus depend on.
mod({ id: 'probes' as ModuleId, name: 'Пробы', icon: 'box', perm: null, render: () => xView('probe') });

/**
 * Several messages may be on screen; the last one is the newest.
 */
const says = () => $$('.toast p').at(-1)?.textContent;
const tab = (name: string) => $(`.record-tabs [data-t=${name}]`)!.click();
const box = () => $<HTMLTextAreaElement>('[id^=xdText]')!;
const comments = () => $$('.comment .lines').map((el) => el.textContent);

beforeEach(() => {
  // Comments, files and history are kept apart from the records, so they are emptied separately.
  META.clear();
  xCreate('probe', { name: 'Третья', st: 'new' }, { silent: true });
  start();
  go('probes');
  xOpen('probe', 'П-1');
});

// Runs after a failed test as well, so fake timers can't leak into the next one, where polling
// would hang.
afterEach(() => vi.useRealTimers());

test('a record that is gone says so, and closes its panel', async () => {
  xDelete('probe', 'П-1');
  // The panel closes some time after the deletion. `DRAWER` is an imported binding that follows
  // its module, so the function reads a fresh value at each attempt.
  await expect.poll(() => DRAWER).toBeUndefined();
  xOpen('probe', 'П-1');
  expect(says()).toBe('Проба не найдена: возможно, запись удалена');
  expect(DRAWER).toBeUndefined();
});

test('after a record is deleted in its panel, the next one in the list has the focus', async () => {
  const [, second, third] = $$('#view [data-x=probe]');
  second.focus();
  xOpen('probe', second.dataset.id);
  xDelete('probe', second.dataset.id!);
  await expect.poll(() => DRAWER).toBeUndefined();
  // Ids are compared, not elements, because the list may have been drawn anew after the deletion.
  expect((document.activeElement as HTMLElement).dataset.id).toBe(third.dataset.id);
});

test('J and K walk through the list in its order, under any layout, while nothing lies above', () => {
  const order = $$('#view [data-x=probe]').map((row) => row.dataset.id);
  xOpen('probe', order[0]);
  const shown = () => [text('.drawer header .link'), text('.record-tabs > .num')];
  (document.activeElement as HTMLElement).blur();
  // The key is known by its place on the keyboard: on a Russian layout K types "л" and J types
  // "о". On the first record, K has nowhere to go and changes nothing.
  press('KeyK', 'л');
  expect(shown()).toEqual([order[0], '1 из 3']);
  $('[data-a=xdStatus]')!.focus();
  press('KeyJ', 'о');
  press('KeyJ', 'о');
  expect(shown()).toEqual([order[2], '3 из 3']);
  // The focus stays on the same control although the record under it has changed twice.
  expect(document.activeElement).toBe($('[data-a=xdStatus]'));
  press('KeyJ', 'о');
  // While a dialog lies above, the key must not move the panel beneath it.
  openModal({ title: 'Вопрос', noFocus: true });
  press('KeyK', 'л');
  expect(shown()).toEqual([order[2], '3 из 3']);
  closeModal();
  closeDrawer();
  // Closing returns the focus to the record shown last, not to the one the panel was opened from.
  expect((document.activeElement as HTMLElement).dataset.id).toBe(order[2]);
});

test('the way through a list that is no longer on screen leaves out what was deleted since', () => {
  // The dashboard has no list of probes, so the way through them has to come from what was
  // remembered.
  go('dashboard');
  xOpen('probe', 'П-1');
  const next = () => $('[data-a=xdNext]')!.click();
  next();
  const second = text('.drawer header .link')!;
  xOpen('probe', 'П-1');
  xDelete('probe', second);
  next();
  // The deleted second record is stepped over, and the total falls from three to two.
  expect(text('.record-tabs > .num')).toBe('2 из 2');
});

test('what a person is writing stays while data change, and while they look elsewhere', async () => {
  const value = () => $('.details [data-k=city]')!;
  value().click();
  // Choosing an option saves at once, without a further key.
  await userEvent.selectOptions($('select', value())!, 'Казань');
  expect(xGet('probe', 'П-1')!.city).toBe('Казань');
  $('.details [data-k=sum]')!.click();
  await userEvent.fill($('.details [data-k=sum] input')!, '77');
  // Another field changes while the amount is typed but not saved; the redraw must keep text and
  // focus.
  xUpdate('probe', 'П-1', { due: '9 мар 2019' });
  await expect.poll(() => text('.details [data-k=due]')).toBe('9 мар 2019');
  expect($<HTMLInputElement>('.details [data-k=sum] input')!.value).toBe('77');
  expect(document.activeElement).toBe($('.details [data-k=sum] input'));
  // Leaves the amount unsaved, so 77 adds no line to the history counted below.
  await userEvent.keyboard('{Escape}');

  tab('act');
  await userEvent.type(box(), 'Позвоню в');
  xUpdate('probe', 'П-1', { sum: 5 });
  // Three changes so far: the city, the due date and the amount.
  await expect.poll(() => $$('.log-line').length).toBe(3);
  expect([document.activeElement, box().value]).toEqual([box(), 'Позвоню в']);
  tab('files');
  tab('act');
  expect(box().value).toBe('Позвоню в');
  // Each record has a draft of its own: the second starts empty, and the first still has its text
  // on return.
  xOpen('probe', 'П-2', { tab: 'act' });
  expect(box().value).toBe('');
  xOpen('probe', 'П-1', { tab: 'act' });
  expect(box().value).toBe('Позвоню в');
  // A draft outlasts the panel it was typed in, so it is emptied at the end.
  await userEvent.fill(box(), '');
});

test('an open field stays while what stands around it comes and goes', async () => {
  // The first block exists only while the status is new, so everything after it shifts when it
  // goes or returns.
  probe.overview = ({ st, city }) => html`${st === 'new' && html`<div></div>`}<div id="now">${`${st} ${city}`}</div>`;
  $('.details [data-k=ph]')!.click();
  const field = document.activeElement;
  for (const [st, city] of [
    ['work', 'Казань'],
    ['new', 'Москва'],
    ['work', 'Москва'],
  ] as const) {
    xUpdate('probe', 'П-1', { st, city });
    await expect.poll(() => text('#now')).toBe(`${st} ${city}`);
    // It must be the very same element: a field that is rebuilt and focused again would lose the
    // cursor and what was typed.
    expect(document.activeElement).toBe(field);
  }
  probe.overview = undefined;
});

test('the arrows walk through all tabs; whoever opens the activity can write at once', async () => {
  // Tabs may carry a count, which is cut off so that only names are compared.
  const focused = () => document.activeElement!.textContent!.replace(/\d/g, '');
  const tabs = $$('.drawer [role=tab]').map((one) => one.textContent!.replace(/\d/g, ''));
  $('.drawer [role=tab]')!.focus();
  const way = [focused()];
  for (const _ of tabs.slice(1)) {
    await userEvent.keyboard('{ArrowRight}');
    way.push(focused());
    // The tab opens as soon as the arrow reaches it, with no Enter needed.
    expect($('.drawer [role=tabpanel]')!.ariaLabel).toBe(focused());
  }
  expect(way).toEqual(tabs);
  await userEvent.click($('.drawer [data-t=act]')!);
  // Only a click sends the focus into the text box. With the arrows it stays on the tabs, or the
  // walk above would end there.
  expect(document.activeElement).toBe(box());
});

test('a value says what it is and is edited by keys alone, which then go on from there', async () => {
  // The pen is looked up again each time, because saving redraws the value.
  const pen = (key: string) => $(`.details [data-k=${key}] > button:last-child`);
  pen('sum')!.focus();
  await userEvent.keyboard('{Enter}77{Enter}');
  await expect.poll(() => pen('sum')?.ariaLabel?.replace(/\s/g, ' ')).toBe('Изменить Сумма: 77 ₽');
  await userEvent.keyboard('{Tab}{Tab}');
  expect(document.activeElement).toBe(pen('level'));
  await expectUsable($('.details dl')!);
});

test('the title is edited in place, and checked', async () => {
  const title = () => $('.drawer h2')!;
  title().click();
  await userEvent.fill($('input', title())!, 'Доставка');
  await userEvent.keyboard('{Enter}');
  // A refused title leaves its input open with the reason beside it, so the next attempt can fill
  // it again.
  expect(title().textContent).toContain('Уже есть: «Доставка»');
  await userEvent.fill($('input', title())!, ' ');
  await userEvent.keyboard('{Enter}');
  expect(title().textContent).toContain('Заполните поле');
  await userEvent.fill($('input', title())!, 'Новое имя');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => text('.drawer h2')).toBe('Новое имя');
});

test('a colleague who is mentioned answers', async () => {
  tab('act');
  await userEvent.type(box(), 'Смотрите, @мар');
  await userEvent.keyboard('{Enter}');
  // Enter accepts the suggested colleague instead of starting a new line, and adds a space after
  // the name. Tab does the same below.
  expect(box().value).toBe('Смотрите, @Марина Горлицкая ');
  await userEvent.type(box(), 'и @тим');
  await userEvent.keyboard('{Tab}');
  await userEvent.type(box(), 'а также @Иван Неизвестный <b>');
  // Only now, since typing through `userEvent` needs real timers, while the answer is waited for
  // by moving the clock.
  vi.useFakeTimers();
  press('Enter', 'Enter', { ctrlKey: true });
  expect(says()).toBe('Комментарий отправлен. Марина Горлицкая, Тимур Ахмеров получат уведомление');
  // The unknown name isn't marked as a mention, and the tag typed after it appears as plain text.
  expect($$('.mention').map((el) => el.textContent)).toEqual(['@Марина Горлицкая', '@Тимур Ахмеров']);
  expect(comments()).toEqual(['Смотрите, @Марина Горлицкая и @Тимур Ахмеров а также @Иван Неизвестный <b>']);
  vi.advanceTimersByTime(2600);
  // Two people were mentioned, but one answer came, from the first of them; it stands above
  // because the newest comment comes first.
  expect($$('.comment header b').map((el) => el.textContent)).toEqual(['Марина Горлицкая', 'Роман Ладынин']);
  expect(NOTIFS[0]).toMatchObject({ t: 'Марина Горлицкая ответила в «Оснащение склада»', kind: 'men', unread: true });
});

test('comments are changed, taken back and reacted to', async () => {
  const { c } = xMeta('probe', 'П-1');
  // Written straight into the record's data; opening the panel again is what shows them.
  for (const word of ['Раз', 'Два', 'Три'])
    c.push({ id: word, who: 'Роман Ладынин', at: c.length, text: word, re: {} });
  xOpen('probe', 'П-1', { tab: 'act' });
  $('[data-a=xdCmEdit][data-cid=Два]')!.click();
  await userEvent.fill($('#xdEdited')!, 'Два с половиной');
  // A redraw in the middle of editing must not lose the changed text.
  xdRender();
  $('[data-a=xdCmSave]')!.click();
  expect(comments()).toEqual(['Три', 'Два с половиной', 'Раз']);
  $('[data-a=xdCmDel][data-cid=Два]')!.click();
  expect(comments()).toEqual(['Три', 'Раз']);
  undo();
  // Undo returns the comment to its old place in the middle, not to the end.
  expect(c.map(({ id }) => id)).toEqual(['Раз', 'Два', 'Три']);

  const reactions = () => $$('.reactions .chip').map((el) => el.textContent);
  $('[data-a=xdReactAdd][data-cid=Раз]')!.click();
  $('.emoji button')!.click();
  expect(reactions()).toEqual(['👍 1']);
  // A second click on one's own reaction takes it back, and a chip without reactions goes.
  $('.reactions .chip')!.click();
  expect(reactions()).toEqual([]);
});

test('files arrive, are there after a restart, and say what it has taken from them', async () => {
  tab('files');
  const input = $<HTMLInputElement>('.drop-zone input')!;
  const files = new DataTransfer();
  // One megabyte over the limit: this file is refused, and the one after it is still taken.
  files.items.add(new File([new Uint8Array(51 * 1024 * 1024)], 'Фильм.mp4'));
  files.items.add(new File(['смета'], 'Смета.csv'));
  input.files = files.files;
  // Set before the event, so the upload stands at 0% until the clock is moved.
  vi.useFakeTimers();
  input.dispatchEvent(new Event('change', { bubbles: true }));
  const list = () => $$('.drawer .panel .item').map((el) => el.textContent!.replace(/\s+/g, ' ').trim());
  expect($$('.toast p').map((el) => el.textContent)).toEqual(['«Фильм.mp4» больше 50 МБ', 'Загружаю «Смета.csv»']);
  expect(list()).toEqual([expect.stringContaining('загрузка 0%')]);
  vi.advanceTimersByTime(2000);
  // Five Cyrillic letters take two bytes each in UTF-8, hence 10.
  expect(list()).toEqual(['Смета.csv10 Б · Роман Ладынин · только что']);
  expect(xMeta('probe', 'П-1').h[0]).toMatchObject({ k: 'file', name: 'Смета.csv' });

  // As after a restart: what is in the file comes from the storage.
  vi.useRealTimers();
  const { f } = xMeta('probe', 'П-1');
  // Storing needs real time; clearing the memory any earlier could lose the content before it is
  // kept.
  await expect.poll(() => f[0].kept).toBe(true);
  // With the copy in memory gone, the download can only come from the storage.
  XFILES.clear();
  xdRender();
  // Catches the file that is handed over and gives the link an empty address.
  const download = vi.spyOn(URL, 'createObjectURL').mockReturnValue('data:,');
  $('[data-a=xdFileGet]')!.click();
  await expect.poll(() => download.mock.calls.length).toBe(1);
  expect(await (download.mock.calls[0][0] as File).text()).toBe('смета');
  download.mockRestore();

  // An older file wasn't kept, and another upload never ended.
  const { kept: _, ...old } = f[0];
  // The array is changed in place, since the panel reads this same one. The second entry says 40%
  // although no upload is running, which is how an interrupted one looks.
  f.splice(0, 1, { ...old, id: 'old' }, { ...old, id: 'cut', up: 40 });
  xdRender();
  expect(list()[0]).toContain('содержимое не сохранилось');
  expect(list()[1]).toContain('загрузка прервалась');
  // Neither has any content to hand out, so no download is offered.
  expect($$('[data-a=xdFileGet]')).toHaveLength(0);
  $('[data-a=xdFileDel][data-fid=cut]')!.click();
  expect(f.map(({ id }) => id)).toEqual(['old']);
  undo();
  expect(f.map(({ id }) => id)).toEqual(['old', 'cut']);
});

test('only statuses that the process allows can be chosen', () => {
  $('.drawer [data-a=xdStatus]')!.click();
  // The third status can't be reached from here, so it is shown but disabled.
  expect($$<HTMLButtonElement>('.pop .menu button').map((el) => el.disabled)).toEqual([false, false, true]);
  $('.pop [data-v=work]')!.click();
  expect(xGet('probe', 'П-1')!.st).toBe('work');
});
