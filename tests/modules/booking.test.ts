/*
 * Drives the booking schedule and the rooms view of the offices in a real page, comparing where
 * things are drawn with the records and forms behind them. Tests that need their own bookings
 * create them and then call go, so that the grid is drawn with them. New times are read from the
 * form that a click or key opens. Before each test the records are reset and the first day and one
 * kind of resource are chosen. Role, zoom and window size outlive a test, so they are put back
 * afterwards.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { BOOKINGS, type Booking, PERMS } from '#data';
import { $, $$, closeModal, DRAWER, dateStr, S, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/booking/booking.ts';
import '#modules/facility/facility.ts';
import '#modules/styles.css';
import '#record-types/office/booking.ts';
import { DB, formOf, XS, xCreate, xRead } from '#records';
import '#records/styles.css';
import { go } from '#shell';
import '#shell/styles.css';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('booking', { bkDay: 0, bkKind: 'Зал' });
});

afterEach(async () => {
  vi.useRealTimers();
  XS.asRole = null;
  document.documentElement.style.zoom = '';
  await resize(1440, 900);
});

const book = (from: string, to: string, values: Partial<Booking> = {}): Booking =>
  xCreate('booking', { res: 'R4', t: 'Встреча', who: 'Анна Берестова', date: dateStr(0), from, to, ...values });
/** What the form of a new booking proposes. */
const proposed = () => {
  const { res, date, from, to } = xRead(formOf($('.form', topModal())!)!);
  return [res, date, from, to];
};
const blocks = () => $$('.day-grid .span').map((el) => $('b', el)!.textContent);

test.each([100, 125])('a click proposes the time under the pointer with texts at %i percent', async (zoom) => {
  document.documentElement.style.zoom = String(zoom / 100);
  // Where not all hours have room, the day is drawn from the present one on.
  $('.day-grid')!.parentElement!.scrollLeft = 0;
  const cells = $$('.day-grid tbody td');
  // The first cell of a row holds the name and stays in place on scrolling, so the hours begin at
  // the second.
  const [left, right] = [cells[1].getBoundingClientRect().left, cells.at(-1)!.getBoundingClientRect().right];
  const { top, height } = cells[1].getBoundingClientRect();
  // The dialog has to be closed before the next point is tried, or it would lie over the grid. A
  // share counts across 13 hours: 0.018 is 0.23 of an hour and falls back to 08:00, 0.021 is 0.27
  // and goes on to 08:30.
  const at = (share: number) => {
    const el = document.elementFromPoint(left + (right - left) * share, top + height / 2) as HTMLElement;
    el.click();
    const times = proposed();
    closeModal(true);
    return times.slice(2).join('–');
  };
  // The hours from 8 to 21: the nearest half of one counts.
  expect([0.002, 0.018, 0.021, 0.5, 0.6].map(at)).toEqual([
    '08:00–09:00',
    '08:00–09:00',
    '08:30–09:30',
    '14:30–15:30',
    '16:00–17:00',
  ]);
  if (zoom === 100) expect([0.97, 0.998].map(at)).toEqual(['20:30–21:30', '21:00–22:00']);
});

test('a time can be chosen by keyboard; each resource is one stop', async () => {
  go('facility', 'rooms');
  $('.day-grid .free')!.focus();
  // Three steps of half an hour lead from 08:00 to 09:30, and one step down to the next resource.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}{ArrowRight}{ArrowDown}{Enter}');
  expect(proposed()).toEqual(['R2', dateStr(0), '09:30', '10:30']);
});

test('a booking stands at its time, ends with the hours shown, and opens', async () => {
  S.bkDay = 2;
  const on = { date: dateStr(2) };
  book('07:00', '09:00', { ...on, t: 'Рано' });
  book('10:15', '11:45', { ...on, t: 'Утром' });
  book('20:00', '23:00', { ...on, t: 'Поздно' });
  // This one ends just as the grid begins, so it gets no block, and neither does the cancelled
  // one.
  book('05:00', '08:00', { ...on, t: 'Ночью' });
  book('12:00', '13:00', { ...on, t: 'Отменена', st: 'cancel' });
  go('booking', 'schedule');
  expect(blocks()).toEqual(['Рано', 'Утром', 'Поздно']);
  const hours = $$('.day-grid th').slice(1);
  // Gives the pixel of a time, with parts of an hour as parts of its column: 10.25 is a quarter
  // into the third one. 21 has no column, so it is taken as the far end of that of 20.
  const edge = (hour: number) => {
    const { left, width } = hours[Math.min(Math.floor(hour), 20) - 8].getBoundingClientRect();
    return left + width * (hour - Math.min(Math.floor(hour), 20));
  };
  for (const [i, from, to] of [
    [0, 8, 9],
    [1, 10.25, 11.75],
    [2, 20, 21],
  ]) {
    const { left, right } = $$('.day-grid .span')[i].getBoundingClientRect();
    expect(Math.abs(left - edge(from)), `${i}`).toBeLessThan(4);
    expect(Math.abs(right - edge(to)), `${i}`).toBeLessThan(4);
  }
  $$('.day-grid .span')[1].click();
  expect([topModal(), $('h2', DRAWER)!.textContent.trim()]).toEqual([undefined, 'Утром']);
});

test('in a small window, heads and names stay in sight', async () => {
  await resize(1024, 640);
  const scroller = $('#view .tw')!;
  expect(scroller.scrollWidth).toBeGreaterThan(scroller.clientWidth);
  scroller.scrollLeft = 400;
  const { left, right } = $('.day-grid tbody td')!.getBoundingClientRect();
  expect(left).toBe(scroller.getBoundingClientRect().left);
  // A point just inside the name cell has to hit that cell, which shows that the hours scroll
  // beneath it and not over it.
  expect(
    document.elementFromPoint(right - 4, $('.day-grid tbody td')!.getBoundingClientRect().top + 8)!.closest('td'),
  ).toBe($('.day-grid tbody td'));
});

test('the day of the schedule holds for the rooms of the offices, which may not offer it', () => {
  $('[data-a=bkDay][data-v="2"]')!.click();
  go('facility', 'rooms');
  expect($$('[data-a=bkDay].on')).toEqual([]);
  // The title is put together from the record's own last word, so the test doesn't depend on what
  // that word is.
  expect(blocks()).toEqual([
    'Бюджет на ' +
      BOOKINGS.find(({ id }) => id === 'БР-509')!
        .t.split(' ')
        .at(-1),
  ]);
});

test('who may only look books nothing; who sees only own bookings still sees what is taken', () => {
  const levels = PERMS['АХО и качество'];
  const before = [...levels];
  XS.asRole = 4;
  go('booking', 'schedule');
  expect($$('.day-grid .free')).toEqual([]);
  levels[4] = 'own';
  S.bkKind = 'Переговорная';
  go('booking', 'schedule');
  expect(blocks()).toEqual(['Планёрка директоров', 'Занято', 'Занято', 'Занято']);
  // The levels are put back into the same array, since PERMS goes on holding it.
  levels.splice(0, levels.length, ...before);
});
