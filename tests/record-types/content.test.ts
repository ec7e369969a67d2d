/*
 * Exercises the rules for posts and sites through the record calls and through the open modal's
 * form. A post's day depends on its status: planned posts need a coming day, published ones take
 * today or an earlier day, and a planned one comes out by itself when a new day begins or the
 * program restarts. Sites are checked for a proper, unused domain and then taken from creation to
 * a finished connection. Most steps fill the top modal and press its primary button, so the modals
 * have to be cleared after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Post, SITES } from '#data';
import { $, closeDrawer, closeModal, DRAWER, dateStr, topModal } from '#kit';
import '#record-types/content/post.ts';
import '#record-types/content/site.ts';
import { DB, ENT, formOf, xCheck, xCreate, xForm, xGet, xOpen, xRead, xSet, xSetField, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';

// Date and promises stay real here; a test that needs a certain day installs its own clock.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  // Modals are closed before the real timers return, so a timeout set while closing is still a
  // fake one.
  while (topModal()) closeModal(true);
  vi.useRealTimers();
});

/**
 * The base has no date, and the given values are spread last, so they override it.
 */
const post = (values: Partial<Post>): Post =>
  xCreate('post', { t: 'Проба', site: SITES[0].d, type: 'Статья', lang: ['RU'], st: 'draft', ...values });
const agree = () => $('footer .pri', topModal())!.click();

test('a post has a day once people can read it: the planned one, or today when it is out earlier', () => {
  expect(post({ st: 'pub' }).date).toBe(dateStr(0));
  const r = post({});
  expect(r.date).toBeFalsy();

  xSetStatus('post', r.id, 'sched');
  // Choosing the status merely opens the form; closing it leaves the draft as it was.
  closeModal(true);
  expect(r.st).toBe('draft');
  xSetStatus('post', r.id, 'sched');
  // Tomorrow is suggested for a planned post.
  expect(xRead(formOf(topModal()!)!)).toMatchObject({ date: dateStr(1) });
  xSet(formOf(topModal()!)!, 'date', dateStr(5));
  agree();
  expect(r).toMatchObject({ st: 'sched', date: dateStr(5) });
  // It was planned five days ahead, but going out now replaces that day with today.
  xSetStatus('post', r.id, 'pub');
  expect(r).toMatchObject({ st: 'pub', date: dateStr(0) });
  xUpdate('post', r.id, { date: dateStr(-5) });
  expect(r.date).toBe(dateStr(-5));
});

test('nothing is planned for no day, nor for one that is over', () => {
  const r = post({ st: 'sched', date: dateStr(2) });
  xForm('post', r.id);
  // The modal must stay open after a refusal, as the second call types into the same form.
  const wrong = (date: string) => {
    xSet(formOf(topModal()!)!, 'date', date);
    agree();
    return $('[data-wrap=date] .fh', topModal())!.textContent;
  };
  expect(wrong('')).toBe('Укажите день публикации');
  expect(wrong(dateStr(-1))).toBe('Этот день уже прошёл');
  expect(r.date).toBe(dateStr(2));
  // Publishing turns the rule round: three days ahead is refused now, three days back is accepted.
  // An empty string means there was no objection.
  xSetStatus('post', r.id, 'pub');
  expect(xSetField('post', r.id, 'date', dateStr(3)), 'once it is out').toBe('Этот день ещё не наступил');
  expect(xSetField('post', r.id, 'date', dateStr(-3))).toBe('');
});

test('a planned post is out once its day has come, and can be planned anew', async () => {
  // This replaces the timers of beforeEach: Date alone is fake now, and timeouts run for real.
  vi.useFakeTimers({ now: new Date('2027-03-01T12:00'), toFake: ['Date'] });
  await DB.init();
  DB.newDay();
  const { id } = post({ st: 'sched', date: dateStr(2) });
  // The post is looked up anew by id, so the answer doesn't depend on an object held since before
  // the restart.
  const state = () => xGet('post', id)!.st;
  vi.setSystemTime(new Date('2027-03-02T12:00'));
  DB.newDay();
  expect(state()).toBe('sched');
  // Planned on 1 March for two days later, the post is still waiting on 2 March and is out one
  // minute into 3 March.
  vi.setSystemTime(new Date('2027-03-03T00:01'));
  await restart();
  expect(state()).toBe('pub');
  xSetStatus('post', id, 'sched');
  agree();
  // Today is 3 March by then, so the form's suggestion of tomorrow gives the 4th.
  expect(xGet('post', id)).toMatchObject({ st: 'sched', date: '4 мар' });
});

test('the form asks for the day that a planned post needs, as long as it is to be planned', () => {
  const r = post({});
  xForm('post', r.id);
  const form = formOf(topModal()!)!;
  // The visible mark and the one for screen readers have to change together.
  const asked = () => [$('[data-wrap=date]', form.root)!.matches('.asked'), $('[data-fk=date] input', form.root)!.ariaRequired];
  xSet(form, 'st', 'pub');
  expect(asked()).toEqual([false, null]);
  xSet(form, 'st', 'sched');
  expect(asked()).toEqual([true, 'true']);
  // The day is still empty, so the form is refused and the record stays a draft.
  agree();
  expect(r.st).toBe('draft');
  xSet(form, 'date', dateStr(3));
  agree();
  expect(r).toMatchObject({ st: 'sched', date: dateStr(3) });
});

test('a draft is published from its form without asking for a day', () => {
  const r = post({});
  xForm('post', r.id);
  xSet(formOf(topModal()!)!, 'st', 'pub');
  agree();
  expect(r).toMatchObject({ st: 'pub', date: dateStr(0) });
});

test('a domain has at least two parts, and the last one only letters', () => {
  const check = (value: string) => xCheck(ENT.site!.F.d!, value, {}, { t: 'site', mode: 'create' });
  for (const good of ['example.ru', 'Shop-2.example.com']) expect(check(good), good).toBe('');
  // One letter is too short for the last part, and an empty part between two dots is refused as
  // well.
  for (const bad of ['example', 'example.c', 'shop..com', 'example.c0m', 'a b.com']) expect(check(bad), bad).toContain('Домен в формате');
  // Upper case doesn't make a known domain a new one.
  expect(check(SITES[0].d.toUpperCase())).toContain('Уже есть');
});

test('a new site is connected once its domain has been checked', async () => {
  xForm('site');
  xSet(formOf(topModal()!)!, 'd', 'new.example.com');
  xSet(formOf(topModal()!)!, 'n', 'Новый');
  agree();
  // The dialog about the domain's records appears just after saving, so pending promise callbacks
  // must run first.
  await Promise.resolve();
  const [site] = SITES;
  expect(site).toMatchObject({ id: 'new.example.com', st: 'dns', pages: 1, ssl: true });
  expect(topModal()!.textContent).toContain('new.example.com.cdn.');
  // Time alone connects nothing: the site waits until the check is started from its drawer.
  vi.advanceTimersByTime(5000);
  expect(site.st).toBe('dns');
  closeModal(true);
  xOpen('site', site.id);
  expect(DRAWER!.textContent).toContain('Не подключён');
  expect(DRAWER!.textContent).not.toContain('HTTPS');
  $('footer .pri', DRAWER!)!.click();
  await Promise.resolve();
  agree();
  // The check takes 1600 ms: at 1599 the site isn't connected yet, and one more makes it so.
  vi.advanceTimersByTime(1599);
  expect(site.st).not.toBe('ok');
  vi.advanceTimersByTime(1);
  expect(site.st).toBe('ok');
  closeDrawer();
});
