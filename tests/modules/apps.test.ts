/*
 * Drives the apps pages in a browser and checks both what the page shows and what the records
 * hold. Each test starts from reset data on the releases tab, then acts through the DOM, the
 * actions in A or the records functions. The small helpers look elements and records up again at
 * each call, so an assertion after a redraw does not read an old element.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { APPS, type App } from '#data';
import { $, $$, A, closeDrawer, element, html } from '#kit';
import '#kit/styles.css';
import '#modules/apps/apps.ts';
import { dailyUsers } from '#modules/apps/figures.ts';
import '#modules/styles.css';
import '#record-types/projects/task.ts';
import '#record-types/technology/app.ts';
import '#record-types/technology/crash.ts';
import '#record-types/technology/flag.ts';
import { DB, XS, xDelete, xMeta, xUpdate } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('apps', { tab: 'releases' });
});
// Runs after a failed test too, so the clock that the build test replaces does not stay stopped
// for the tests after it.
afterEach(() => void vi.useRealTimers());

const app = (id: string): App => APPS.find((r) => r.id === id)!;
const slider = (id = 'retail') => $<HTMLInputElement>(`[data-ch=rolloutSet][data-id=${id}]`)!;
const shown = () => [slider().value, slider().nextElementSibling!.textContent];
const toasts = (text: string) => $$('.toast').filter((el) => el.textContent.includes(text)).length;

/**
 * An input event stands for the thumb being dragged, a change event for it being let go. Both have
 * to bubble to reach a listener above the slider.
 */
function move(share: string, ...events: string[]): void {
  slider().value = share;
  for (const type of events) slider().dispatchEvent(new Event(type, { bubbles: true }));
}

test('a share stays under the hand while others change, and is saved when it is let go', async () => {
  move('60', 'input');
  // A change to another app redraws the page in the middle of the drag. The slider has to keep 60,
  // while the record still says 35.
  xUpdate('app', 'cafe', { ver: '2.4.0' });
  await drawn();
  expect([shown(), app('retail').rollout]).toEqual([['60', '60%'], 35]);
  move('60', 'change');
  expect(xMeta('app', 'retail').h[0]).toMatchObject({ f: 'rollout', from: '35', to: '60' });
  await restart();
  refresh();
  expect([shown(), app('retail').st]).toEqual([['60', '60%'], 'rollout']);
  // At 100 the release ends, so st turns from rollout to live. Going back to 50 afterwards lowers
  // the share but does not reopen the release.
  move('100', 'input', 'change');
  expect(app('retail').st).toBe('live');
  move('50', 'input', 'change');
  expect(app('retail')).toMatchObject({ rollout: 50, st: 'live' });
});

test('the run of its users ends at the figure that an app shows, also before it has any', () => {
  for (const dau of [1240, 0]) expect(dailyUsers({ ...app('retail'), dau }).at(-1)).toBe(dau);
});

test('whichever way all users get a version, its release ends, but not its review', () => {
  // These changes go past the slider, straight to the record. The status gets its own entry in the
  // history, and it is the newest, ahead of the one for the share.
  for (const id of ['retail', 'courier']) for (const rollout of [90, 100]) xUpdate('app', id, { rollout });
  expect([app('retail').st, app('courier').st]).toEqual(['live', 'review']);
  expect(xMeta('app', 'retail').h[0]).toMatchObject({ f: 'st', to: 'Опубликовано' });
});

test('an arrow key that is held sets one share, not all that it passes, and Ctrl+Z takes it back', async () => {
  slider().focus();
  const before = xMeta('app', 'retail').h.length;
  // Twenty key presses take the share from 35 to 55 but leave two history entries: the first press
  // is kept as 36, the rest as one change to 55. That is why one undo leads to 36 and not to 35 or
  // 54.
  await userEvent.keyboard('{ArrowRight>20/}');
  expect([app('retail').rollout, xMeta('app', 'retail').h.length - before]).toEqual([55, 2]);
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(app('retail').rollout).toBe(36);
});

test('the share is fixed during a review, and for those who may only look', () => {
  const barred = () => [slider('courier'), slider()].map(({ disabled }) => disabled);
  expect(barred()).toEqual([true, false]);
  XS.asRole = 4;
  refresh();
  expect(barred()).toEqual([true, true]);
  XS.asRole = null;
});

test('an app is under review only while a store looks at it', () => {
  const inBoth = () =>
    ['list', 'releases'].map((tab) => {
      go('apps', tab);
      return $('#view :is(.panel, tr)[data-id=courier] .pill')!.textContent;
    });
  expect(inBoth()).toEqual(['На ревью', 'Ревью Google Play']);
  xUpdate('app', 'courier', { st: 'dev' });
  expect(inBoth()).toEqual(['В разработке', 'В разработке']);
});

test('what is switched for an app stays so', async () => {
  const open = (id: string) => {
    A.openApp!(element(html`<i data-id="${id}"></i>`));
    return $$('.drawer [role=switch]').map((el) => el.ariaChecked);
  };
  expect(open('cafe')).toEqual(['true', 'false', 'true']);
  $$('.drawer [role=switch]')[1].click();
  closeDrawer();
  await restart();
  // Only the second switch of cafe was flipped. Retail's second one still reads false, so the
  // setting belongs to one app.
  expect([open('retail')[1], open('cafe')[1]]).toEqual(['false', 'true']);
  closeDrawer();
});

test('a build goes on through redraws, ends once however often it is started, and silently when nobody watches', () => {
  const ready = 'Сборка 51211 готова';
  vi.useFakeTimers();
  go('apps', 'list');
  const stages = () => $$('.pipeline small').map((el) => el.textContent);
  // Hides the imported start within this test: here it begins a build, it does not open a page.
  const start = () => A.runBuild!(document.body);
  start();
  vi.advanceTimersByTime(1000);
  start();
  vi.advanceTimersByTime(1000);
  refresh();
  expect(stages()).toEqual(['2 мин 14 с', 'идёт…', ...Array(4).fill('ожидает')]);
  vi.advanceTimersByTime(3500);
  expect([stages().at(-1), toasts(ready)]).toEqual(['—', 1]);
  // This run is left behind by opening another tab. Back on releases its last stage is still
  // waiting, and the one toast counted is that of the first run.
  start();
  go('apps', 'flags');
  go('apps', 'releases');
  vi.advanceTimersByTime(4500);
  expect([stages().at(-1), toasts(ready)]).toEqual(['ожидает', 1]);
});

const release = () => ['#relApp', '#relVer', '#relNotes'].map((field) => $<HTMLInputElement>(`.modal ${field}`)!.value);
const platforms = () => $$('.modal .chip:has(:checked)').map((el) => el.textContent);

test('a release follows the chosen app and keeps what was written, which Ctrl+Z brings back from the assistant', async () => {
  A.newRelease!(document.body);
  expect([...release(), ...platforms()]).toEqual(['retail', '5.12.1', '', 'iOS', 'Android']);
  await userEvent.fill($('#relNotes')!, 'Новая корзина');
  await userEvent.selectOptions($('#relApp')!, 'mirel-d');
  expect([...release(), ...platforms()]).toEqual(['mirel-d', '2.8.1', 'Новая корзина', 'Windows', 'macOS', 'Linux']);
  await page.getByRole('button', { name: 'Собрать описание' }).click();
  // The button overwrites the notes with four lines, so the earlier text has to be within reach of
  // one undo.
  expect(release()[2].split('\n')).toHaveLength(4);
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(release()[2]).toBe('Новая корзина');
});

test('without the shop, its build is gone, and a release is for the first app there is', () => {
  xDelete('app', 'retail');
  refresh();
  expect($('.pipeline, [data-a=runBuild]')).toBeNull();
  A.newRelease!(document.body);
  // APPS is read after the deletion, so this is the first of those that remain.
  expect(release()[0]).toBe(APPS[0].id);
});

test('a push without a title is not sent', async () => {
  A.sendPush!(document.body);
  // Without exact, a button whose name merely contains this word would match too.
  const send = () => page.getByRole('button', { name: 'Отправить', exact: true }).click();
  await send();
  expect($('.modal .err .fh')!.textContent).toBe('Введите заголовок');
  await userEvent.fill(page.getByLabelText('Заголовок'), 'Скидка 15%');
  await send();
  expect([$('.modal'), toasts('Push запланирован')]).toEqual([null, 1]);
});
