import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  $,
  $$,
  chart,
  drawCharts,
  element,
  gcCharts,
  html,
  type Markup,
  patch,
  place,
  shares,
  updateChart,
} from '#kit';
import { ticks } from '#kit/charts/ticks.ts';
import '#kit/styles.css';

let root: HTMLElement;

beforeEach(() => {
  root = element(html`<main style="position:fixed;left:0;top:0;width:600px"></main>`);
  document.body.append(root);
});

afterEach(() => {
  root.remove();
  vi.restoreAllMocks();
});

const nextFrame = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));

async function show(markup: Markup): Promise<HTMLElement> {
  place(root, markup);
  drawCharts(root);
  await nextFrame();
  return $('.chart', root)!;
}

/** Moves the pointer to a point of the chart and reads the tooltip. */
function point(el: HTMLElement, x: number, y: number): string | undefined {
  const { left, top } = el.getBoundingClientRect();
  const at = { clientX: left + x, clientY: top + y, bubbles: true };
  $('svg', el)!.dispatchEvent(new PointerEvent('pointermove', at));
  const tip = $('#tt');
  return tip?.checkVisibility() ? [...tip.children].map((line) => line.textContent).join(' | ') : undefined;
}

const boxes = (selector: string) => $$(selector, root).map((shape) => shape.getBoundingClientRect());

test.each([
  [0, 95, [0, 25, 50, 75, 100]],
  [3, 3, [3, 3.25, 3.5, 3.75, 4]],
  [-7, 12, [-10, -5, 0, 5, 10, 15]],
  [0, 0.3, [0, 0.1, 0.2, 0.3]],
  [2_420_000, 2_790_000, [2_400_000, 2_500_000, 2_600_000, 2_700_000, 2_800_000]],
])('the axis from %d to %d has round steps', (min, max, at) => {
  expect(ticks(min, max).at).toEqual(at);
});

test('steps that would read the same are left out', async () => {
  await show(
    chart(
      'line',
      { labels: ['Пн', 'Вт'], series: [{ name: 'Заявки', values: [1, 2] }] },
      { yfmt: (v) => v.toFixed(0), noX: true },
    ),
  );
  expect($$('text', root).map((text) => text.textContent)).toEqual(['0', '1', '2']);
});

test('a missing value breaks the line and leaves no area', async () => {
  const values = [4, 5, null, 7, 6];
  await show(chart('line', { labels: values.map(String), series: [{ name: 'Факт', values }] }, { area: true }));
  expect($('.trace', root)!.getAttribute('d')!.match(/M/g)).toHaveLength(2);
  expect($$('path[fill]', root)).toHaveLength(0);
});

test('stacked bars stand on one another, those below zero hang from it', async () => {
  const series = [30, -20, 50, -10].map((value) => ({ name: 'Счёт', values: [value] }));
  await show(chart('bar', { labels: ['Окт'], series }, { stacked: true }));
  const zero = boxes('.zero')[0].top;
  const [low, hanging, high, lowest] = boxes('.part path');
  expect(low.bottom).toBeCloseTo(zero, -0.5);
  expect(hanging.top).toBeCloseTo(zero, -0.5);
  expect(low.top - high.bottom).toBeCloseTo(2);
  expect(lowest.top - hanging.bottom).toBeCloseTo(2);
  expect((zero - high.top) / (lowest.bottom - zero)).toBeCloseTo(80 / 30, 1);
});

test('losses hang from an axis at the top', async () => {
  await show(chart('bar', { labels: [1, 2], series: [{ name: 'Убыток', values: [-4, -6] }] }));
  expect(boxes('.zero')[0].top).toBe(Math.min(...boxes('.grid').map(({ top }) => top)));
});

test('whatever the data, a chart draws shapes that a browser can read', async () => {
  const failed = vi.spyOn(console, 'error');
  const all = [[], [0], [0, 0, 0], [5], [-3, -8], [null, null], [null, 4, null], [Number.NaN, 2]].flatMap((values) => {
    const data = { labels: values.map((_, i) => i), series: [{ name: 'Ряд', values }] };
    const numbers = values.map(Number);
    return [
      chart('line', data, { area: true }),
      chart('line', data, { stacked: true, zero: false, endLabels: true }),
      chart('bar', { ...data, line: data.series[0] }),
      chart('bar', data, { stacked: true }),
      chart('spark', values),
      chart('donut', { items: numbers.map((value) => ({ name: 'Доля', value })) }, { center: ['0', 'всего'] }),
      chart('candles', { bars: numbers.map((n) => ({ t: '', o: n || 0, h: n || 0, l: n || 0, c: n || 0, v: 0 })) }),
    ];
  });
  await show(html`${all}`);
  expect($$('.chart:has(svg)', root)).toHaveLength(all.length);
  expect(root.innerHTML).not.toMatch(/NaN|Infinity|undefined|null/);
  expect(failed).not.toHaveBeenCalled();
});

test('the tooltip tells the values at the pointer, each its own', async () => {
  const series = [
    { name: 'Розница', values: [10, 20, 30] },
    { name: 'Опт', values: [1, null, 3] },
  ];
  const data = { labels: ['Авг', 'Сен', 'Окт'], series };
  const line = await show(chart('line', data, { stacked: true, fmt: (value) => `${value} шт` }));
  expect(point(line, 590, 50)).toBe('Окт | 30 штРозница | 3 штОпт');
  expect(point(line, 300, 50)).toBe('Сен | 20 штРозница');
  line.dispatchEvent(new PointerEvent('pointerleave'));
  expect($('#tt')!.checkVisibility()).toBe(false);

  const bar = await show(chart('bar', { ...data, line: { name: 'Итого', values: [11, 20, 33] } }));
  expect(point(bar, 120, 50)).toBe('Авг | 10Розница | 1Опт | 11Итого');
  expect(point(bar, 5, 50)).toBeUndefined();

  const items = [10, 0, 30].map((value, i) => ({ name: 'АБВ'[i], value }));
  const donut = await show(chart('donut', { items }, { h: 200 }));
  expect(point(donut, 310, 10)).toBe('А | 10доля 25,0%');
  expect(point(donut, 290, 10)).toBe('В | 30доля 75,0%');
  expect(point(donut, 300, 100)).toBeUndefined();
});

test('a chart names its series, unless there is only one or they are named at their ends', async () => {
  const series = ['Факт', 'План'].map((name) => ({ name, values: [1, 2] }));
  const data = { labels: ['Сен', 'Окт'], series };
  const said = async (markup: Markup) => {
    await show(markup);
    return $$('.legend > span', root).map((name) => name.textContent);
  };
  expect(await said(chart('line', data))).toEqual(['Факт', 'План']);
  expect(await said(chart('bar', { ...data, line: { name: 'Итого', values: [2, 4] } }))).toEqual([
    'Факт',
    'План',
    'Итого',
  ]);
  expect(await said(chart('line', data, { endLabels: true }))).toEqual([]);
  expect(await said(chart('bar', data, { legend: false }))).toEqual([]);
  expect(await said(chart('line', { ...data, series: series.slice(1) }))).toEqual([]);
});

test('shares are named with their part of the whole, and the figure keeps inside the ring', async () => {
  const items = [
    { name: 'Розница', value: 30 },
    { name: 'Опт', value: 10 },
  ];
  const ring = await show(shares(items, { center: ['5,06 млрд ₽', 'в месяц'] }));
  expect($$('.legend > span', root).map((name) => name.textContent)).toEqual(['Розница, 75%', 'Опт, 25%']);
  expect($('.big', ring)!.getBoundingClientRect().width).toBeLessThan(170 * 0.68);
});

test('candles tell of the bar under the pointer and of its leaving', async () => {
  const bars = [64, 66, 65].map((price) => ({ t: '', o: price, h: price + 1, l: price - 1, c: price, v: 1 }));
  const onHover = vi.fn();
  const el = await show(chart('candles', { bars }, { onHover }));
  point(el, 300, 50);
  expect(onHover).toHaveBeenLastCalledWith(bars[1]);
  el.dispatchEvent(new PointerEvent('pointerleave'));
  expect(onHover).toHaveBeenLastCalledWith();
});

test('new data reach the chart, and the tooltip of a pointer that rests on it', async () => {
  const data = (value: number) => ({ labels: ['Сейчас'], series: [{ name: 'CPU', values: [value] }] });
  const load = chart('line', data(40), { max: 100 });
  const el = await show(load);
  point(el, 300, 50);
  updateChart(load.id, data(72));
  expect($('#tt')!.textContent).toBe('Сейчас72CPU');
  expect($('.on .cross', el)).not.toBeNull();
});

test('a chart in a closed tab is drawn when the tab opens, and follows its width', async () => {
  const el = await show(html`<div hidden>${chart('spark', [1, 2])}</div>`);
  expect($('svg', el)).toBeNull();
  el.parentElement!.hidden = false;
  await nextFrame();
  expect($('svg', el)!.clientWidth).toBe(600);
  root.style.width = '400px';
  await nextFrame();
  expect($('svg', el)!.clientWidth).toBe(400);
});

test('a screen that is patched keeps a chart that has not changed', async () => {
  const spark = (last: number) => chart('spark', [1, 3, last]);
  const el = await show(spark(2));
  const drawing = $('.trace', el);
  patch(root, spark(2));
  drawCharts(root);
  gcCharts();
  expect($('.trace', root)).toBe(drawing);
  patch(root, spark(9));
  drawCharts(root);
  expect($('.trace', root)).not.toBe(drawing);
});

test('elements explain themselves through their attributes, inside the window', () => {
  place(root, html`<i data-tt="Вторник" data-ttv="14" data-ttn="заказов">14</i>${chart('spark', [1, 2])}`);
  const move = (selector: string, clientX: number) =>
    $(selector, root)!.dispatchEvent(new PointerEvent('pointermove', { clientX, clientY: 20, bubbles: true }));
  move('i', innerWidth - 10);
  const tip = $('#tt')!;
  expect(tip.textContent).toBe('Вторник14заказов');
  expect(tip.getBoundingClientRect().right).toBeLessThan(innerWidth - 10);
  move('.chart', 10);
  expect(tip.checkVisibility()).toBe(false);
});
