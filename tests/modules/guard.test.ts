/*
 * Checks the guard screens: alarms, posts, rounds, the turnstile log, the grid of shifts and the
 * badge. Tests change records through xCreate and xUpdate, wait for drawn, and then compare the
 * page with the data. Records are reset before each test and start opens the screen on them.
 * Spies, the role and the window size are put back after each one, so even a failed test leaves
 * none of them behind.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ACCESS_LOG, AUDIT, GPOSTS, GSHIFTS, GUARDS, PATROLS } from '#data';
import { $, $$, dateStr, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/guard/guard.ts';
import '#modules/styles.css';
import { guardLog } from '#record-types/guard/access-log.ts';
import '#record-types/guard/incident.ts';
import '#record-types/guard/patrol.ts';
import '#record-types/guard/post.ts';
import '#record-types/guard/shift.ts';
import '#record-types/guard/visitor.ts';
import { DB, formOf, XS, xCreate, xOpen, xRead, xUpdate } from '#records';
import '#records/styles.css';
import { go, LIVE_HOOKS, renderApp } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  // The reset comes before start, so the screen is opened on the restored records.
  DB.reset();
  start('guard');
});

afterEach(async () => {
  vi.restoreAllMocks();
  XS.asRole = null;
  await resize(1440, 900);
});

test('the overview tells of each alarm, and who stands on a post is the same there and in its record', async () => {
  const alarms = () => $$('.note.err').map(words);
  expect(alarms()).toEqual([expect.stringMatching(/^Тревога: Паркинг торгового центра\. Охранник не вышел/)]);
  // An incident that is merely a warning adds no alarm: after both changes there are two, the old
  // one and that of ПОСТ-02, which goes on top.
  xCreate('sinc', { t: 'Разбит стакан', post: 'ПОСТ-06', sev: 'warn' });
  xUpdate('gpost', 'ПОСТ-02', { st: 'alarm' });
  await drawn();
  expect(alarms()[1]).toMatch(/Охранник не вышел/);
  expect(alarms()[0]).toMatch(/^Тревога: Мобильная группа, Москва\. Требуется проверка/);
  expect(alarms()).toHaveLength(2);

  const tile = (id: string) => words($(`.post[data-id="${id}"] .ends`));
  expect(tile('ПОСТ-06')).toBe('никого0/3');
  // The figure starts with the number of people on posts, and parseInt stops at the first
  // character that is no digit.
  const onPosts = () => Number.parseInt(figures()[0], 10);
  const before = onPosts();
  const today = GSHIFTS.find(({ post, date }) => post === 'ПОСТ-06' && date === dateStr(0))!;
  // One shift that begins must show in three places: the tile goes from 0/3 to 1/3, the overview
  // figure rises by one, and the record says the same.
  xUpdate('gshift', today.id, { st: 'on' });
  await drawn();
  expect([tile('ПОСТ-06').slice(-3), onPosts()]).toEqual(['1/3', before + 1]);
  xOpen('gpost', 'ПОСТ-06');
  expect(words($('.drawer .stats dd'))).toBe('1 из 3');
});

test('an empty post says who comes next, but not who should have been there long ago', async () => {
  // The hour is held at 14. A shift from 08:00 should have begun already and is not announced; of
  // those from 22:00 and 16:00 the nearer one is named, although it was added last.
  vi.spyOn(Date.prototype, 'getHours').mockReturnValue(14);
  const tile = () => words($('.post[data-id="ПОСТ-06"] .ends'));
  const shift = { post: 'ПОСТ-06', date: dateStr(0), to: '23:30' };
  xCreate('gshift', { ...shift, who: GUARDS[6], from: '08:00' });
  await drawn();
  expect(tile()).toBe('никого0/3');
  xCreate('gshift', { ...shift, who: GUARDS[7], from: '22:00' });
  xCreate('gshift', { ...shift, who: GUARDS[3], from: '16:00' });
  await drawn();
  expect(tile()).toBe('с 16:000/3');
});

test('the rounds of today are those that begin today', async () => {
  // With each round moved to yesterday the total is 0, so the single round dated today below
  // accounts for the whole "0 из 1".
  for (const { id } of PATROLS) xUpdate('patrol', id, { at: 'вчера, 10:00' });
  await drawn();
  expect(figures()[1]).toBe('0 из 0');
  xUpdate('patrol', 'ОБ-313', { at: `${dateStr(0)}, 10:00` });
  await drawn();
  expect(figures()[1]).toBe('0 из 1');
});

test('what passes the turnstiles changes nothing on the page but its own list', async () => {
  // With a fixed random number the hooks do the same on every run, and the tick brings a new
  // entry.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const changed: Node[] = [];
  const observer = new MutationObserver((changes) => changed.push(...changes.map(({ target }) => target)));
  observer.observe($('#view')!, { subtree: true, childList: true, characterData: true, attributes: true });
  const tick = () => {
    for (const hook of LIVE_HOOKS) hook();
  };
  // Both checks are needed: something must have changed, and each changed node must lie within the
  // list. Without the first, a tick that does nothing would pass.
  tick();
  await drawn();
  expect(changed.length).toBeGreaterThan(0);
  expect(changed.filter((node) => !$('#gAccess')!.contains(node))).toEqual([]);
  expect(words($('#gAccess .item b'))).toBe(ACCESS_LOG[0][1]);
  expect($$('#gAccess .item')).toHaveLength(Math.min(7, ACCESS_LOG.length));

  go('guard', 'access');
  await drawn();
  // Emptied in place, because the observer keeps pushing into this same array. What go has drawn
  // is thereby left out of the count.
  changed.length = 0;
  const { length } = ACCESS_LOG;
  tick();
  await drawn();
  // On this tab the log grows by one entry while the page stays as it is.
  expect([ACCESS_LOG.length, changed.length]).toEqual([length + 1, 0]);
  observer.disconnect();
});

test('the grid is used by keys, and an empty day takes a new shift', async () => {
  // Yesterday's shifts of the second post go to the first. The first row then has two in that
  // cell, and the cell below it is empty.
  for (const { id } of GSHIFTS.filter(({ post, date }) => post === 'ПОСТ-02' && date === dateStr(-1)))
    xUpdate('gshift', id, { post: 'ПОСТ-01' });
  go('guard', 'shifts');
  const rows = $$<HTMLTableRowElement>('.shifts tbody tr');
  expect(rows).toHaveLength(GPOSTS.length);
  expect($$('.shift', rows[0].cells[1])).toHaveLength(2);
  $('.shift', rows[0].cells[2])!.focus();
  // From today in the first row, down and left leads to yesterday in the second, the emptied cell.
  // Enter there opens a form with that post and date filled in.
  await userEvent.keyboard('{ArrowDown}{ArrowLeft}');
  expect(rows[1].cells[1].contains(document.activeElement)).toBe(true);
  await userEvent.keyboard('{Enter}');
  expect(xRead(formOf(topModal()!)!)).toMatchObject({ post: 'ПОСТ-02', date: dateStr(-1) });
});

test('days and posts stay in sight however the grid is scrolled', async () => {
  // The window is made small so that the grid overflows its frame both ways.
  await resize(680, 400);
  go('guard', 'shifts');
  const frame = $('.tw:has(> .shifts)')!;
  const places = () => [$('.shifts th')!, $('.shifts td')!].map((el) => el.getBoundingClientRect().x);
  const top = () => $('.shifts th')!.getBoundingClientRect().y;
  const before = [...places(), top()];
  frame.scrollTo(40, 100);
  // Makes sure the frame really scrolled; otherwise unchanged places would prove nothing.
  expect([frame.scrollLeft, frame.scrollTop]).toEqual([40, 100]);
  expect([...places(), top()]).toEqual(before);
});

test('blocking a card is written down, and only for those who may', () => {
  guardLog('Карта 20417', 'КПП-1', 'Вход', 'deny');
  go('guard', 'access');
  // Looked up anew at each use, since the button may be replaced when the page is drawn again.
  const block = () => $<HTMLButtonElement>('[data-a=gBlock]')!;
  block().click();
  expect(topModal()!.textContent).toContain(`${block().dataset.who} больше не сможет пройти`);
  // The first click merely asks. The audit entry is expected after the confirmation, at the head
  // of the list.
  $('[data-a=confirmOk]', topModal()!)!.click();
  expect(AUDIT[0]).toMatchObject({ what: 'Заблокировал карту СКУД', obj: block().dataset.who, sev: 'warn' });
  XS.asRole = 4;
  renderApp();
  expect(block().disabled).toBe(true);
});

test('the badge counts alarms and new incidents', async () => {
  const badge = () => words($('#side [data-r=guard] .cnt.err'));
  expect(badge()).toBe('2');
  // A new incident with a mere warning counts here, although the overview shows no alarm for it.
  xCreate('sinc', { t: 'Драка', post: 'ПОСТ-06', sev: 'warn' });
  await drawn();
  expect(badge()).toBe('3');
});
