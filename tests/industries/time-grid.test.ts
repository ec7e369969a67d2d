/*
 * A day of bookings is laid out in a real browser, so that sizes, overlaps, scrolling and focus
 * can be measured rather than read from markup. show() builds a grid from a few bookings and puts
 * it into the body; the helpers then ask which times are free and which button really lies on top
 * at a point. Date is faked throughout, since the line of the present time, the opening scroll
 * position and the first focus depend on it. The styles are imported because the measurements mean
 * nothing without them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, html, place } from '#kit';
import '#kit/styles.css';
import '#industries/styles.css';
import { type GridItem, type TimeGrid, vxGrid } from '#industries/engine/time-grid.ts';
import { LIVE_HOOKS } from '#shell';
import { words } from '../page/read.ts';

const COLS = [
  { k: 'a', l: 'Анна' },
  { k: 'b', l: 'Борис' },
  { k: 'c', l: 'Вера' },
];

/**
 * The default text repeats column and time, so that a failing check or a lookup by words tells
 * which booking it is.
 */
const slot = (col: string, tm: string, dur: number, t = `${col} ${tm}`): GridItem => ({
  col,
  tm,
  dur,
  t,
  use: { a: 'noop' },
});

function show(items: GridItem[], more: Partial<TimeGrid> = {}): void {
  // What a test passes comes last and so replaces the defaults, a day from 9 to 19 in steps of 30
  // minutes.
  const grid = vxGrid({ cols: COLS, from: 9, to: 19, step: 30, now: false, empty: 'noop', items, ...more });
  place(document.body, html`<main style="width:700px">${grid}</main>`);
}
const at = (time: string) => vi.setSystemTime(`2027-03-04T${time}`);
const free = (col: string) => $$(`.free[data-col=${col}]`).map(({ dataset }) => dataset.tm);
/** What stands at the middle of an element, once that has come into sight. */
function onTop(el: HTMLElement): Element | null {
  // elementFromPoint works in viewport coordinates and finds nothing outside them, so the element
  // is scrolled into view first. The hit may be a text inside the button, hence closest().
  el.scrollIntoView({ block: 'center', inline: 'center' });
  const { left, top, width, height } = el.getBoundingClientRect();
  return document.elementFromPoint(left + width / 2, top + height / 2)!.closest('button');
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

test('every booking can be pressed and read, however many overlap, and whatever hours show', () => {
  // Column a has at most three bookings at once: the one at 10:40 begins as the one at 10:20 ends.
  // Column b reaches beyond the hours asked for on both sides, and its last booking runs past
  // midnight, 23:30 + 90 minutes.
  const items = [
    slot('a', '10:00', 60),
    slot('a', '10:00', 120),
    slot('a', '10:20', 20),
    slot('a', '10:40', 5),
    slot('a', '12:00', 30),
    slot('b', '7:40', 30),
    slot('b', '18:30', 60),
    slot('b', '23:30', 90),
  ];
  show(items);
  const slots = $$('.slot');
  expect(slots).toHaveLength(items.length);
  const frame = $('.time-grid')!;
  for (const el of slots) {
    expect(onTop(el), words(el)).toBe(el);
    expect(el.offsetWidth, words(el)).toBeGreaterThan(90);
    // Even the booking of five minutes has to be tall enough for its text.
    expect($('span', el)!.offsetHeight, words(el)).toBeLessThanOrEqual(el.clientHeight);
    expect(el.getBoundingClientRect().bottom, words(el)).toBeLessThanOrEqual(frame.getBoundingClientRect().bottom);
  }
  // What begins when the others are over has the whole column again.
  const width = (text: string) => slots.find((el) => words(el).includes(text))!.offsetWidth;
  expect(width('a 12:00')).toBeGreaterThan(3 * width('a 10:00'));
  // The day asked for is 9 to 19, but the booking at 7:40 pulls the start back to 7:00 and the one
  // at 23:30 pushes the last label to 23:00.
  expect($$('time').map(words).at(0)).toBe('07:00');
  expect($$('time').map(words).at(-1)).toBe('23:00');
});

test('heads, hours and what a long booking says stay in sight while the day scrolls', () => {
  show([slot('a', '09:00', 600)]);
  const frame = $('.tw')!;
  const text = $('.slot span')!;
  const away = (el: HTMLElement, side: 'top' | 'left') =>
    Math.round(el.getBoundingClientRect()[side] - frame.getBoundingClientRect()[side]);
  frame.style.width = '300px';
  frame.scrollTo(40, 100);
  // Without this check a frame that cannot scroll would pass the next one for the wrong reason.
  expect([frame.scrollLeft, frame.scrollTop]).toEqual([40, 100]);
  expect([away($('header')!, 'top'), away($('.hours')!, 'left'), away(text, 'top')]).toEqual([0, 0, 50]);
});

test('free is what no booking covers, from the minute at which one is over, unless it is too short for anybody', () => {
  show([slot('a', '09:00', 40), slot('a', '10:20', 70), slot('a', '11:55', 30), slot('b', '09:00', 240)], { to: 13 });
  // Bookings end at 9:40, 11:30 and 12:25. The first two leave 20 and 25 minutes before the next
  // full step or booking, which is offered; the five minutes from 12:25 to 12:30 are not. Column
  // c, with no bookings, has 4 hours in halves, so 8 places.
  expect(free('a')).toEqual(['09:40', '10:00', '11:30', '12:30']);
  expect(free('b')).toEqual([]);
  expect(free('c')).toHaveLength(8);
  show([], { empty: false });
  expect($$('.time-grid button')).toEqual([]);
});

test('the time of who has not come can be pressed beside them, until it is given to others', () => {
  const gone = { ...slot('a', '10:20', 40), gone: true };
  show([gone, slot('a', '09:00', 60)], { to: 12 });
  // The missed booking from 10:20 to 11:00 does not block its time, but its start still divides
  // it: 10:00, 10:20 and 10:30 are all offered.
  expect(free('a')).toEqual(['10:00', '10:20', '10:30', '11:00', '11:30']);
  for (const el of $$('[data-col=a], .slot')) expect(onTop(el), el.ariaLabel ?? words(el)).toBe(el);
  show([slot('a', '10:20', 40, 'Другой'), gone], { to: 12 });
  // Once another booking covers 10:20 to 11:00, neither 10:20 nor 10:30 is free any more, although
  // the missed one is still listed.
  expect(free('a')).toEqual(['09:00', '09:30', '10:00', '11:00', '11:30']);
  expect($$('.slot').map(words)).toEqual(['10:20 · a 10:20', '10:20 · Другой']);
});

test('today opens at the present time, whose line goes on', () => {
  at('15:15');
  show([], { now: true });
  const line = () => $('.now')?.getBoundingClientRect().bottom ?? 0;
  const { top, bottom } = $('.tw')!.getBoundingClientRect();
  // Being inside the frame is not enough: the top 48 pixels are left out, where the heads stay
  // while the day scrolls.
  expect(line()).toBeGreaterThan(top + 48);
  expect(line()).toBeLessThan(bottom);
  const hour = () =>
    $$('time')
      .find((el) => words(el) === '16:00')!
      .getBoundingClientRect().top;
  // From 15:15 to 16:00 is 45 minutes and measures 60 pixels, so an hour takes 80. At 15:45 the
  // remaining 15 minutes must therefore measure 20.
  expect(Math.abs(hour() - line() - 60)).toBeLessThan(4);

  at('15:45');
  // Only Date is faked, so the hooks are called by hand instead of waiting for time to pass.
  for (const hook of LIVE_HOOKS) hook();
  expect(Math.abs(hour() - line() - 20)).toBeLessThan(4);
  // The day ends at 19:00, and at that very minute the line is already gone.
  at('19:00');
  for (const hook of LIVE_HOOKS) hook();
  expect($('.now')).toBeNull();
});

test('the keys come in at the present time, and the arrows walk through the day and to the neighbours', async () => {
  at('11:10');
  show([slot('a', '11:30', 30), slot('b', '11:00', 120)], { now: true });
  const path: (string | undefined)[] = [];
  for (const key of ['Tab', 'ArrowDown', 'ArrowDown', 'ArrowRight', 'ArrowRight', 'ArrowUp', 'ArrowLeft']) {
    await userEvent.keyboard(`{${key}}`);
    const el = document.activeElement as HTMLElement;
    path.push(el.ariaLabel ?? words(el));
  }
  // Tab lands on the free time that contains 11:10. Going right from 12:00 meets the booking that
  // covers it, 11:00 to 13:00, and the walk goes on from the start of that booking, so the next
  // column is entered at 11:00.
  expect(path).toEqual([
    'Свободно: Анна, 11:00',
    '11:30 · a 11:30',
    'Свободно: Анна, 12:00',
    '11:00 · b 11:00',
    'Свободно: Вера, 11:00',
    'Свободно: Вера, 10:30',
    'Свободно: Борис, 10:30',
  ]);
});
