/*
 * Drives the logistics screen in a real browser with its real styles and measures what is drawn.
 * The map is either the one on that screen or a fresh mapSVG() placed in a page of a chosen width,
 * and its names, dots and lines are compared in screen pixels. Trips live in the shared SHIP
 * array, so tests that add some take them away again before they end. Records change through
 * xCreate and xUpdate, and where the view has to follow, it is polled rather than read at once.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { GEO, SHIP } from '#data';
import { $, $$, dateStr, html, place } from '#kit';
import '#kit/styles.css';
import '#modules/erp/erp.ts';
import '#modules/logistics/logistics.ts';
import { mapSVG } from '#modules/logistics/route-map.ts';
import '#modules/procurement/procurement.ts';
import '#modules/styles.css';
import '#record-types/fleet/expense.ts';
import '#record-types/fleet/vehicle.ts';
import '#record-types/supply/trip.ts';
import { xCreate, xUpdate } from '#records';
import '#records/styles.css';
import { go } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

beforeEach(() => start('logistics'));

// The first three names belong to other modules by now and must change the route as well as the
// tab; the last two are still tabs of erp and show that go() leaves such tabs alone.
test('the former tabs of the warehouse lead to where they are now', () => {
  const at = (tab: string) => {
    go('erp', tab);
    return location.hash;
  };
  expect(['purchase', 'suppliers', 'logistics', 'orders', 'constructor'].map(at)).toEqual([
    '#procurement.po',
    '#procurement.suppliers',
    '#logistics.overview',
    '#erp.orders',
    '#erp.constructor',
  ]);
});

test('whoever needs attention is listed; the badge leaves out the insurance', async () => {
  const listed = () => $$('#view .item[data-t=vehicle] b').map((el) => el.textContent);
  const badge = () => $('#side [data-r=logistics] .cnt')?.textContent;
  const before = listed();
  expect([before.length, badge()]).toEqual([4, '4']);
  // Insurance that ends in ten days puts a fifth vehicle into the list, in fourth place, so the
  // former last one moves down by one. The badge stays at 4.
  xUpdate('vehicle', 'ТС-05', { ins: dateStr(10) });
  await expect.poll(listed).toEqual([...before.slice(0, 3), 'Т926НК 198', before[3]]);
  expect(badge()).toBe('4');
});

test('what was spent on fuel counts for a week, and among all costs for two', () => {
  const sums = () => {
    go('logistics', 'overview');
    const week = $('.kpi:nth-child(3) .value')!.textContent;
    go('logistics', 'costs');
    // Sums are written with non-breaking spaces, which \s matches, so the expected strings can
    // hold plain ones.
    return [week, $('.hbars > div')!.dataset.ttv].map((sum) => sum!.replace(/\s/g, ' '));
  };
  expect(sums()).toEqual(['364 тыс ₽', '364 тыс ₽']);
  // The days stand on both sides of each limit. In the week only day -6 counts: 364 000 + 1 000
  // 000 = 1 364 000, shown as 1,4 млн. In two weeks days -6, -7 and -13 count, which makes 3 364
  // 000, shown as 3,4 млн; day -14 is out.
  for (const day of [-6, -7, -13, -14])
    xCreate('vexp', { veh: 'ТС-01', kind: 'Топливо', date: dateStr(day), sum: 1e6, note: 'Дизель' });
  expect(sums()).toEqual(['1,4 млн ₽', '3,4 млн ₽']);
});

/**
 * The new trip goes to the end of SHIP. The tests count on that: they find new trips by
 * slice(before) and remove them by pop() or by cutting the length.
 */
const trip = (from: string, to: string, d: (typeof SHIP)[number]['d'] = 'В пути') =>
  xCreate('ship', { from, to, d, n: 'Фура, 20 т', drv: 'Михаил К.', p: 0, eta: '—' }, { end: true });

/**
 * Boxes are in pixels of the viewport, so they can be compared with the box of the map and with
 * the points from ways().
 */
const boxes = (selector: string) =>
  $$(`.route-map ${selector}`).map((el) => ({ name: el.textContent, box: el.getBoundingClientRect() }));

/** Points along the line of each trip, where they are on the screen. */
const ways = () =>
  $$<HTMLElement & SVGPathElement>('.route-map .line').map((line) =>
    Array.from({ length: 200 }, (_, i) =>
      line.getPointAtLength((i / 199) * line.getTotalLength()).matrixTransform(line.getScreenCTM()!),
    ),
  );

/**
 * Edges that merely touch don't count, since the comparisons are strict. A point has no width or
 * height and is taken as a box of size zero. A box covers itself too, which is why the tests
 * expect a list with its own name and not an empty one.
 */
const covers = ({ x, y, width, height }: DOMRect, other: { x: number; y: number; width?: number; height?: number }) =>
  other.x < x + width && other.x + (other.width ?? 0) > x && other.y < y + height && other.y + (other.height ?? 0) > y;

test('on the map, names cover neither each other nor a line, and stay inside', () => {
  const map = $('.route-map')!.getBoundingClientRect();
  const found = boxes('text');
  // One name for each city, in the order of GEO. This also keeps the loop below from passing on an
  // empty map.
  expect(found.map(({ name }) => name)).toEqual(Object.keys(GEO));
  for (const { name, box } of found) {
    const { left, top, right, bottom } = box;
    expect(left > map.left && top > map.top && right < map.right && bottom < map.bottom, name!).toBe(true);
    expect(found.filter((other) => covers(box, other.box)).map((other) => other.name)).toEqual([name]);
    expect(
      ways().some((way) => way.some((at) => covers(box, at))),
      name!,
    ).toBe(false);
  }
});

// Unlike in the test above, a name may touch the sides of the map here, and top and bottom aren't
// checked. A dot under a name would add a second entry to the list and fail the comparison.
test.each([500, 560])('names on a map of %i pixels cover neither each other nor a dot, and stay inside', (width) => {
  place(document.body, html`<div style="width:${width}px">${mapSVG()}</div>`);
  const map = $('.route-map')!.getBoundingClientRect();
  const [names, dots] = [boxes('text'), boxes('circle')];
  for (const { name, box } of names) {
    expect(box.left >= map.left && box.right <= map.right, name!).toBe(true);
    expect([...names, ...dots].filter((other) => covers(box, other.box)).map((other) => other.name)).toEqual([name]);
  }
});

test('a way touches no city but its own two', () => {
  const before = SHIP.length;
  for (const [from, to] of [
    ['Москва', 'Казань'],
    ['Казань', 'Москва'],
    ['Москва', 'Екатеринбург'],
    ['Санкт-Петербург', 'Тула'],
  ])
    trip(from, to);
  place(document.body, html`<div style="width:760px">${mapSVG()}</div>`);
  const dots = boxes('circle').map(({ box }) => box);
  // For each trip, counts the dots with at least one of its 200 points inside. Two are its own
  // ends; a third would mean that the line runs through another city.
  const touched = ways().map((way) => dots.filter((dot) => way.some((at) => covers(dot, at))).length);
  expect(touched).toEqual(SHIP.map(() => 2));
  SHIP.length = before;
});

test('names on the map keep the size of other texts, however wide it is', () => {
  const height = (width: number) => {
    place(document.body, html`<div style="width:${width}px">${mapSVG()}</div>`);
    // Rounded, so that fractions of a pixel between the two scales don't matter.
    return Math.round(boxes('text')[0].box.height);
  };
  expect(height(400)).toBe(height(1100));
});

test('each trip between the same cities has a way of its own', () => {
  const before = SHIP.length;
  for (let i = 0; i < 2; i++) {
    trip('Москва', 'Тула');
    trip('Тула', 'Москва');
  }
  place(document.body, html`<div style="width:760px">${mapSVG()}</div>`);
  // Leaves out the trips that were there before and takes point 100 of 200, about the middle,
  // where the ways have to lie apart: they share their ends. Four trips must give four different
  // whole pixels.
  const middles = ways()
    .slice(before)
    .map((way) => Math.round(way[100].x));
  expect(new Set(middles).size).toBe(4);
  SHIP.length = before;
});

test('a trip shows its status: dashes drive only where a lorry does', async () => {
  const moving = () => $$('.route-map .trip:has(.stripes)').length;
  const before = moving();
  const { id } = trip('Казань', 'Самара');
  await expect.poll(moving).toBe(before + 1);
  expect($('.panel-head .live')!.textContent).toBe(`${before + 1} в пути`);
  xUpdate('ship', id, { d: 'Задержка' });
  await expect.poll(moving).toBe(before);
  // The trip made above is still the last one, so pop() takes away just that.
  SHIP.pop();
});

test('the dashes rest out of sight, and for whoever wants less motion', async () => {
  // The filler of 900 px gives the scroller room to move by 600, which takes the map out of its
  // 300 px.
  place(
    document.body,
    html`<div id="scroller" style="height:300px;overflow:auto"><div style="width:400px">${mapSVG()}</div><div style="height:900px"></div></div>`,
  );
  const states = () =>
    $('.stripes')!
      .getAnimations()
      .map(({ playState }) => playState);
  await expect.poll(states).toEqual(['running']);
  $('#scroller')!.scrollTop = 600;
  await expect.poll(states).toEqual(['paused']);
  $('#scroller')!.scrollTop = 0;
  await expect.poll(states).toEqual(['running']);
  // With this class there is no animation left at all, hence an empty list instead of 'paused'.
  // The body is shared, so the class has to go again.
  document.body.classList.add('rm');
  await expect.poll(states).toEqual([]);
  document.body.classList.remove('rm');
});

test('the arrows read the map, mark by mark', async () => {
  const tip = () => $('#tt:not([hidden])')?.textContent;
  $('.route-map [tabindex="0"]')!.focus();
  await userEvent.keyboard('{ArrowRight}');
  expect(tip()).toContain(`${SHIP[1].id}, ${SHIP[1].r}`);
  await userEvent.keyboard('{End}');
  // Trips come first among the marks and cities after them, so End lands on the last city of GEO.
  expect(tip()).toContain(Object.keys(GEO).at(-1));
  // Only the mark in focus can be reached by Tab; the map takes one stop in the tab order, however
  // many marks it has.
  expect($$('.route-map [tabindex="0"]')).toEqual([document.activeElement]);
});
