import { beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { NOTIFS, ROLES } from '#data';
import { $, $$, DAY, S } from '#kit';
import { mgo, openScreen } from '#phone/shell/navigation.ts';
import { mRender } from '#phone/shell/render.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import { RECENT, xDelete, xMeta, xRecent, xRoleSet, xRows } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { pushEvent, setDevice, unread } from '#shell';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  personaSet('owner', { silent: true });
  RECENT.length = 0;
  start('dashboard', { device: 'mobile', dashPeriod: 'month' });
});

/** What stands under a heading of the screen, row by row. */
const rows = (title: string): string[] | undefined => {
  const section = $$('.m-body .panel').find((panel) => $('h3', panel)?.textContent === title);
  return section && $$('.item', section).map(words);
};
const titles = (): string[] => $$('.m-body h3').map(words);

test('the figures are those of the command center, always for the month and for the business on show', () => {
  const shown = () => [words($('.m-revenue b')), ...$$('.m-figures .value').map(words)];
  const own = shown();
  setDevice('desktop');
  const [revenue, profit, cash, , portfolio] = figures();
  expect(own.slice(0, 4)).toEqual([revenue, profit, cash, portfolio]);
  $('[data-a=dashPeriod][data-v=today]')!.click();
  S.biz = 'cafe';
  setDevice('mobile');
  expect([text('.m-revenue span'), words($('.m-revenue b'))]).toEqual([
    expect.stringContaining('Выручка Tarvik Café за '),
    '243 млн ₽',
  ]);
  $('[data-a=setBiz]')!.click();
  expect([shown(), $('[data-a=setBiz]')]).toEqual([own, null]);
});

test('decisions leave as they are made, and with the last one the way to them', () => {
  const state = () => [rows('Требуют решения')?.length, text('.panel-head [data-v=approvals]')];
  expect(state()).toEqual([2, 'Все 5']);
  for (const { id } of xRows('approval').slice(1)) apprDone(id, true);
  mRender();
  expect(state()).toEqual([1, 'Все 1']);
  apprDone(xRows('approval')[0].id, false);
  mRender();
  expect(rows('Требуют решения')).toEqual(['Все решения приняты']);
  expect(state()).toEqual([1, undefined]);
});

test('favourites and recent records are there while the user may see them, four of each', () => {
  expect(titles()).not.toContain('Недавние');
  const [deal, ...others] = xRows('deal');
  xMeta('deal', deal.id).fav = true;
  xMeta('server', xRows('server')[0].id).fav = true;
  for (const { id } of [...others.slice(0, 4), deal]) xRecent('deal', id);
  xRecent('nothing', '1');
  mRender();
  expect([rows('Избранное')?.length, rows('Недавние')?.length]).toEqual([2, 4]);
  expect(rows('Недавние')![0]).toContain(deal.name);
  xDelete('deal', deal.id);
  personaSet('manager', { silent: true });
  expect(rows('Избранное')).toBeUndefined();
});

test('new events come in on top of the feed', () => {
  const before = rows('Лента событий')!;
  pushEvent({ id: 'x', ic: 'box', sev: 'ok', ch: 'ops', t: 'Приёмка', d: 'Склад', at: Date.now(), route: 'erp' }, true);
  const now = rows('Лента событий')!;
  expect([now[0], now.slice(1)]).toEqual([expect.stringContaining('Приёмка'), before.slice(0, 4)]);
});

test('notifications lead to what they are about, and count until they are read', () => {
  const all = unread();
  NOTIFS[1].at = Date.now() - DAY;
  mgo('notifs');
  expect([$$('.unread').length, rows('Ранее')![0]]).toEqual([all - 1, expect.stringContaining(NOTIFS[1].t)]);
  // One is about a server, another about many requests.
  for (const [i, place] of ['xd server|backup-hel-01', 'approvals '].entries()) {
    $(`[data-a=mNotif][data-id=${NOTIFS[i].id}]`)!.click();
    expect([`${S.m.screen} ${S.m.p}`, unread()]).toEqual([place, all - 1 - i]);
    mgo('notifs');
  }
  $('[data-a=mReadAll]')!.click();
  expect([unread(), $$('.unread').length]).toEqual([0, 0]);
  openScreen('home');
  expect(text('.m-bell i')).toBeUndefined();
});

test('just after midnight, what came a moment ago is still new', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date().setHours(0, 2) });
  for (const notice of NOTIFS) notice.at = Date.now() - DAY;
  NOTIFS[0].at = Date.now() - 300_000;
  mgo('notifs');
  expect(rows('Сегодня')).toEqual([expect.stringContaining('5 мин')]);
  vi.useRealTimers();
});

test('where a section has no screen here, its records are listed', () => {
  personaSet('sec', { silent: true });
  mgo('notifs');
  $('[data-a=mNotif]')!.click();
  expect(text('.m-nav h1')).toBe('Посты охраны');
});

test('a role that is tried out hears nothing of sections that are closed to it', () => {
  xRoleSet(ROLES.indexOf('Оператор'));
  mgo('notifs');
  const told = $$('.m-body .item').map(words);
  xRoleSet(null);
  expect(told).toEqual([expect.stringContaining('Сделка')]);
});

test.each([
  [0, 'Пусто'],
  [1, '1 запись, хранятся 30 дней'],
  [2, '2 записи, хранятся 30 дней'],
  [5, '5 записей, хранятся 30 дней'],
])('the trash tells of %d records', (n, said) => {
  for (const { id } of xRows('deal').slice(0, n)) xDelete('deal', id);
  openScreen('more');
  expect(text('[data-v=xtrash] small')).toBe(said);
});

test('a notification comes over any screen, stays through a redraw for its time, and leads on', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const press = () => $('[data-a=mPushDemo]')!.click();
  const banners = () => $$('.m-push').length;
  press();
  vi.advanceTimersByTime(4000);
  press();
  mRender();
  expect(banners()).toBe(1);
  vi.advanceTimersByTime(5900);
  expect(banners()).toBe(1);
  vi.advanceTimersByTime(500);
  expect(banners()).toBe(0);
  press();
  const { v } = $('[data-a=mPush]')!.dataset;
  $('[data-a=mPush]')!.click();
  expect([S.m.screen, banners()]).toEqual([v, 0]);
  vi.useRealTimers();
});
