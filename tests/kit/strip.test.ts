/*
 * Runs the chip strip in a real browser with the real styles, since fading, scrolling and
 * visibility all depend on layout. Each test draws into a fresh narrow `main`, which also plays
 * the part of the scrolling page. The strip reacts some time after a draw, so expected changes are
 * polled for.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, chips, html, patch } from '#kit';
import '#kit/styles.css';

const CITIES = ['Москва', 'Санкт-Петербург', 'Нижний Новгород', 'Екатеринбург', 'Ростов-на-Дону', 'Владивосток'];

/** A strip in a place that is too narrow for it, at the top of a long page. */
const show = (chosen: string, cities = CITIES) =>
  patch(
    $('main')!,
    html`${chips(
      cities.map((city) => [city, city]),
      chosen,
      'noop',
    )}<div style="height:200px"></div>`,
  );

const strip = () => $('.strip')!;
/**
 * For checks that something did not move: polling would pass at once there and prove nothing, so
 * they wait a fixed time first.
 */
const nextFrames = () => new Promise((done) => setTimeout(done, 100));

/** Whether the whole chip can be seen. */
function isInSight(city: string): boolean {
  const chip = $(`[data-v="${city}"]`)!.getBoundingClientRect();
  const { left, right } = strip().getBoundingClientRect();
  return chip.left >= left && chip.right <= right;
}

beforeEach(() => {
  const main = document.createElement('main');
  // With 120 pixels of height and a 200 pixel block under the strip, `main` can scroll down too,
  // which the later checks of `scrollTop` need.
  main.style.cssText = 'width:320px;height:120px;overflow:auto;padding:8px';
  document.body.append(main);
});

afterEach(() => {
  for (const main of $$('main')) main.remove();
  document.body.className = '';
});

test.each(['', 'rm'])('a strip fades where it goes on, and nowhere when it fits (body "%s")', async (mark) => {
  document.body.className = mark;
  show('Москва', CITIES.slice(0, 2));
  await nextFrames();
  expect(getComputedStyle(strip()).maskImage).toBe('none');

  show('Москва');
  /** Where the strip is wholly seen, between its sides. */
  const clear = () => /\(0, 0, 0\) (.+), rgb\(0, 0, 0\) (.+), rgba/.exec(getComputedStyle(strip()).maskImage)?.slice(1);
  // At the start only the right side fades, over 32 pixels; the left is clear from 0.
  await expect.poll(clear).toEqual(['0px', 'calc(100% - 32px)']);
  strip().scrollLeft = 100;
  await expect.poll(clear).toEqual(['32px', 'calc(100% - 32px)']);
  // The browser clamps this to the far end, where only the left side fades.
  strip().scrollLeft = 9999;
  await expect.poll(clear).toEqual(['32px', '100%']);
});

test('the wheel moves a strip as far as it goes, and then the page', async () => {
  show('Москва');
  await userEvent.hover($('.chip')!);
  /** Whether the strip has taken the turn for itself. */
  const turn = (deltaY: number, more?: WheelEventInit) =>
    !$('.chip')!.dispatchEvent(new WheelEvent('wheel', { deltaY, bubbles: true, cancelable: true, ...more }));
  // `turn` runs before `scrollLeft` is read, as array entries are evaluated in order. At the left
  // end a turn back is not taken, so the page may have it.
  expect([turn(-50), strip().scrollLeft]).toEqual([false, 0]);
  expect([turn(50), strip().scrollLeft]).toEqual([true, 50]);
  // The first turn goes to the end and is still taken; the next finds no way left.
  expect([turn(9999), turn(50)]).toEqual([true, false]);
  // That one zooms the page.
  expect(turn(-50, { ctrlKey: true })).toBe(false);
});

test('what is chosen comes into sight, and stays where the person then scrolls it', async () => {
  show('Владивосток');
  await expect.poll(() => isInSight('Владивосток')).toBe(true);

  strip().scrollLeft = 0;
  // The list grows but the choice is the same, so the strip must not jump back to it.
  show('Владивосток', [...CITIES, 'Казань']);
  await nextFrames();
  expect(strip().scrollLeft).toBe(0);

  show('Ростов-на-Дону', [...CITIES, 'Казань']);
  await expect.poll(() => isInSight('Ростов-на-Дону')).toBe(true);
  // Bringing the chip into sight may move the strip sideways, but not the page.
  expect($('main')!.scrollTop).toBe(0);
});

test('what is chosen stays in sight when its place gets narrower, and the page where it is', async () => {
  const main = $('main')!;
  main.style.width = '1200px';
  show('Ростов-на-Дону');
  await nextFrames();
  main.scrollTop = 100;
  // Slightly narrower first, to see that the resize leaves the page's scroll position alone.
  main.style.width = '1100px';
  await nextFrames();
  expect(main.scrollTop).toBe(100);
  main.style.width = '320px';
  await expect.poll(() => isInSight('Ростов-на-Дону')).toBe(true);
});
