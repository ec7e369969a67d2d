/*
 * Draws the kit's charts in a browser and checks what a user gets from them: shapes, axis labels,
 * tooltips, keyboard steps and the words for a screen reader. A chart goes through markup, then
 * placing, then drawing, so most tests begin with one helper that does all three and returns the
 * chart's box. Pointer events are then dispatched at coordinates within that box, and the shared
 * tooltip element is read back as text. Many expected values depend on the root being 600 pixels
 * wide and fixed at the corner of the window.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  $,
  $$,
  chart,
  dayMonth,
  drawCharts,
  element,
  funnelHTML,
  gcCharts,
  heatHTML,
  hhmm,
  html,
  kpi,
  lastNMonths,
  type Markup,
  panel,
  patch,
  place,
  shares,
  updateChart,
} from '#kit';
import { ticks } from '#kit/charts/ticks.ts';
import '#kit/styles.css';
import { drawn } from '../page/drawn.ts';
import { expectUsable } from '../page/usable.ts';

let root: HTMLElement;

// The fixed position and width make coordinates predictable: x = 300 is the middle of a chart that
// fills the root.
beforeEach(() => {
  root = element(html`<main style="position:fixed;left:0;top:0;width:600px"></main>`);
  document.body.append(root);
});

// Spies and fake timers are undone here, so a test that fails halfway doesn't pass them on to the
// next.
afterEach(() => {
  root.remove();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * The markup must be in the page before drawCharts runs, and the wait comes before anything is
 * measured. Only the first chart is returned when the markup holds several.
 */
async function show(markup: Markup): Promise<HTMLElement> {
  place(root, markup);
  drawCharts(root);
  await drawn();
  return $('.chart', root)!;
}

/** Moves the pointer to a point of the chart and reads the tooltip. */
function point(el: HTMLElement, x: number, y: number): string | undefined {
  const { left, top } = el.getBoundingClientRect();
  const at = { clientX: left + x, clientY: top + y, bubbles: true };
  $('svg', el)!.dispatchEvent(new PointerEvent('pointermove', at));
  return tooltip();
}

/**
 * Gives one string with the tooltip's lines joined by a bar, or undefined when the tooltip is
 * absent or invisible, so tests needn't tell these two apart.
 */
function tooltip(): string | undefined {
  const tip = $('#tt');
  return tip?.checkVisibility() ? [...tip.children].map((line) => line.textContent).join(' | ') : undefined;
}

const boxes = (selector: string) => $$(selector, root).map((shape) => shape.getBoundingClientRect());

// The ends move outwards to whole steps: from -7 to 12 in steps of 5 the axis runs from -10 to 15.
// A range of no length, such as 3 to 3, still gets an axis, here up to 4.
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
  // The format drops decimals, so a step of 1.5 would read as a second 2. Without labels on the x
  // axis, the texts found below are those of the y axis alone.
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
  // Each M in the path starts a new stroke: 4 and 5 make the first, 7 and 6 the second, with
  // nothing drawn across the gap.
  expect($('.trace', root)!.getAttribute('d')!.match(/M/g)).toHaveLength(2);
  expect($$('path[fill]', root)).toHaveLength(0);
});

test('stacked bars stand on one another, those below zero hang from it', async () => {
  // Every value becomes a series of its own, so all four land in the one column for October.
  const series = [30, -20, 50, -10].map((value) => ({ name: 'Счёт', values: [value] }));
  await show(chart('bar', { labels: ['Окт'], series }, { stacked: true }));
  const zero = boxes('.zero')[0].top;
  // The shapes come in the order of the series: 30, -20, 50, -10. Positive and negative values
  // pile up separately, so 50 stands on 30 and -10 hangs below -20.
  const [low, hanging, high, lowest] = boxes('.part path');
  // A precision of -0.5 allows a difference of about 1.6 pixels, which leaves room for the
  // thickness of the axis line.
  expect(low.bottom).toBeCloseTo(zero, -0.5);
  expect(hanging.top).toBeCloseTo(zero, -0.5);
  expect(low.top - high.bottom).toBeCloseTo(2);
  expect(lowest.top - hanging.bottom).toBeCloseTo(2);
  // Above zero there are 30 + 50 = 80 units, below it 20 + 10 = 30, and the pixel heights must
  // keep that ratio to within 0.05.
  expect((zero - high.top) / (lowest.bottom - zero)).toBeCloseTo(80 / 30, 1);
});

test('losses hang from an axis at the top', async () => {
  await show(chart('bar', { labels: [1, 2], series: [{ name: 'Убыток', values: [-4, -6] }] }));
  // Screen coordinates grow downwards, so the smallest top is that of the highest grid line.
  expect(boxes('.zero')[0].top).toBe(Math.min(...boxes('.grid').map(({ top }) => top)));
});

test('whatever the data, a chart draws shapes that a browser can read', async () => {
  const failed = vi.spyOn(console, 'error');
  // Covers no data, zeros only, one point, negatives only, nothing but gaps, a lone point between
  // gaps, and NaN.
  const all = [[], [0], [0, 0, 0], [5], [-3, -8], [null, null], [null, 4, null], [Number.NaN, 2]].flatMap((values) => {
    const data = { labels: values.map((_, i) => i), series: [{ name: 'Ряд', values }] };
    // Number turns null into 0 but leaves NaN as it is, so the donut does receive NaN, while the
    // candles below replace it with 0.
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
  // Eight sets of data times seven charts make 56, and each must have an svg, even the ones
  // without data.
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
  // Stacking affects only where the lines are drawn: the tooltip must give 3 for the second series
  // in October, not the stacked 33.
  const line = await show(chart('line', data, { stacked: true, fmt: (value) => `${value} шт` }));
  expect(point(line, 590, 50)).toBe('Окт | 30 штРозница | 3 штОпт');
  // The second series has null in September, so its line is left out of the tooltip instead of
  // reading as zero.
  expect(point(line, 300, 50)).toBe('Сен | 20 штРозница');
  // The event goes to the chart's box itself, since pointerleave doesn't bubble.
  line.dispatchEvent(new PointerEvent('pointerleave'));
  expect($('#tt')!.checkVisibility()).toBe(false);

  const bar = await show(chart('bar', { ...data, line: { name: 'Итого', values: [11, 20, 33] } }));
  // The line drawn over the bars is told last, after the bars' own series.
  expect(point(bar, 120, 50)).toBe('Авг | 10Розница | 1Опт | 11Итого');
  // Five pixels from the left edge the pointer is over no group of bars, so there is nothing to
  // tell.
  expect(point(bar, 5, 50)).toBeUndefined();

  // The middle share is zero: it takes up no part of the ring, and the other two are 10 / 40 = 25%
  // and 30 / 40 = 75%.
  const items = [10, 0, 30].map((value, i) => ({ name: 'АБВ'[i], value }));
  const donut = await show(chart('donut', { items }, { h: 200 }));
  // The ring is centred at x = 300 and the shares run clockwise from the top, so just right of the
  // top lies the first share and just left of it the last.
  expect(point(donut, 310, 10)).toBe('А | 10доля 25,0%');
  expect(point(donut, 290, 10)).toBe('В | 30доля 75,0%');
  // The centre of the ring belongs to no share.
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
  // The limit is 170 × 0.68 = 115.6 pixels for the width of the text in the middle.
  expect($('.big', ring)!.getBoundingClientRect().width).toBeLessThan(170 * 0.68);
});

test('candles tell of the bar under the pointer and of its leaving', async () => {
  const bars = [64, 66, 65].map((price) => ({ t: '', o: price, h: price + 1, l: price - 1, c: price, v: 1 }));
  const onHover = vi.fn();
  const el = await show(chart('candles', { bars }, { onHover }));
  point(el, 300, 50);
  // The callback gets the very bar that was passed in; with three bars over 600 pixels, x = 300 is
  // on the second.
  expect(onHover).toHaveBeenLastCalledWith(bars[1]);
  el.dispatchEvent(new PointerEvent('pointerleave'));
  // Leaving is told by a call with no arguments, so a listener has to expect undefined for the
  // bar.
  expect(onHover).toHaveBeenLastCalledWith();
});

test('bars of several days name each where it begins, those of a day or two their times', async () => {
  const bars = (hours: number) =>
    Array.from({ length: 90 }, (_, i) => {
      // Month 11 is December, and Date carries the excess minutes over into hours, days and the
      // next year. With hours = 4 the bars are 240 minutes apart.
      const at = new Date(2026, 11, 28, 9, i * 60 * hours);
      return { t: hhmm(at), day: dayMonth(at), o: 1, h: 2, l: 1, c: 1, v: 1 };
    });
  const labels = async (hours: number) =>
    $$('text[text-anchor=middle]', await show(chart('candles', { bars: bars(hours) }))).map((el) => el.textContent);
  // Ninety bars of a minute stay within one day, and every fifteenth bar gets a label.
  expect(await labels(1 / 60)).toEqual(['09:00', '09:15', '09:30', '09:45', '10:00', '10:15']);
  // Bars of fifteen minutes run from 09:00 to 07:15 the next day. Two days still get times, with a
  // label each 15 × 15 minutes, which is 3 h 45 min.
  expect(await labels(1 / 4)).toEqual(['09:00', '12:45', '16:30', '20:15', '00:00', '03:45']);
  // These bars reach into 1 January, so days are named instead. 28 December has no label because
  // the bars start at 09:00, after that day has begun.
  expect(await labels(1)).toEqual(['29 дек', '30 дек', '31 дек', '1 янв']);
  // Fifteen days of bars are too many to name each one, so every third day gets its label.
  expect(await labels(4)).toEqual(['29 дек', '1 янв', '4 янв', '7 янв', '10 янв']);
});

test.each(['line', 'bar'] as const)(
  'every month of a year has its label, on a %s chart of 500 pixels too',
  async (type) => {
    root.style.width = '500px';
    const year = chart(type, { labels: lastNMonths(12), series: [{ name: 'Выручка', values: Array(12).fill(4e9) }] });
    const texts = $$('text', await show(year)).map((el) => el.textContent);
    // The texts also include the labels of the value axis, so the months need only be among them.
    expect(texts).toEqual(expect.arrayContaining(lastNMonths(12)));
  },
);

test('a number that a bar of a funnel has no room for stands beside it, and the bar keeps its length', async () => {
  // The second step is exactly half of the first. The third is about 7.5% of it, and its bar is
  // expected at 8% of the full width.
  const steps = [4_120_000, 2_060_000, 310_000].map((v) => ({ l: 'Шаг', v }));
  place(root, funnelHTML(steps));
  const [whole, half, short] = $$('i', root).map((bar) => ({
    bar: bar.getBoundingClientRect(),
    number: $('b', bar)!.getBoundingClientRect(),
  }));
  expect(half.bar.width).toBeCloseTo(whole.bar.width / 2, 0);
  expect(short.bar.width).toBeCloseTo(whole.bar.width * 0.08, 0);
  expect(half.number.right).toBeLessThanOrEqual(half.bar.right);
  // The number is a child of the bar in the markup and yet has to be laid out past the bar's right
  // edge.
  expect(short.number.left).toBeGreaterThanOrEqual(short.bar.right);
});

test('new data reach the chart, and the tooltip of a pointer that rests on it', async () => {
  const data = (value: number) => ({ labels: ['Сейчас'], series: [{ name: 'CPU', values: [value] }] });
  const load = chart('line', data(40), { max: 100 });
  const el = await show(load);
  point(el, 300, 50);
  // No pointer event follows the update, so the open tooltip and the cross must be refreshed by
  // updateChart itself.
  updateChart(load.id, data(72));
  expect($('#tt')!.textContent).toBe('Сейчас72CPU');
  expect($('.on .cross', el)).not.toBeNull();
});

test('a chart in a closed tab is drawn when the tab opens, and follows its width', async () => {
  // A hidden parent gives the chart no width, so the drawing in show leaves it without an svg.
  const el = await show(html`<div hidden>${chart('spark', [1, 2])}</div>`);
  expect($('svg', el)).toBeNull();
  // drawCharts isn't called again from here on: the chart has to notice by itself both that it
  // became visible and that its width changed.
  el.parentElement!.hidden = false;
  await drawn();
  expect($('svg', el)!.clientWidth).toBe(600);
  root.style.width = '400px';
  await drawn();
  expect($('svg', el)!.clientWidth).toBe(400);
});

test('a screen that is patched changes of a chart only what is other than before', async () => {
  const spark = (last: number) => chart('spark', [1, 3, last]);
  const el = await show(spark(2));
  const trace = $('.trace', el)!;
  const way = trace.getAttribute('d');
  patch(root, spark(2));
  // After the same data come again, neither the redraw nor the clean-up by gcCharts may touch the
  // existing path.
  drawCharts(root);
  gcCharts();
  expect([$('.trace', root), trace.getAttribute('d')]).toEqual([trace, way]);
  patch(root, spark(9));
  drawCharts(root);
  // With a last value of 9 the shape differs, but it must be written into the same path element
  // rather than a new one.
  expect($('.trace', root)).toBe(trace);
  expect(trace.getAttribute('d')).not.toBe(way);
});

test('elements explain themselves through their attributes, inside the window', () => {
  place(root, html`<i data-tt="Вторник" data-ttv="14" data-ttn="заказов">14</i>${chart('spark', [1, 2])}`);
  const move = (selector: string, clientX: number) =>
    $(selector, root)!.dispatchEvent(new PointerEvent('pointermove', { clientX, clientY: 20, bubbles: true }));
  move('i', innerWidth - 10);
  const tip = $('#tt')!;
  expect(tip.textContent).toBe('Вторник14заказов');
  // The pointer is 10 pixels from the right edge, so the tooltip has to open to the left of it.
  expect(tip.getBoundingClientRect().right).toBeLessThan(innerWidth - 10);
  move('.chart', 10);
  expect(tip.checkVisibility()).toBe(false);
});

const sales = (...values: (number | null)[]) => ({
  labels: values.map((_, i) => `${i + 1} дек`),
  series: [{ name: 'Продажи', values }],
});
/**
 * The first child of the chart's box carries the name, the description and the focus, so the
 * accessibility tests read their attributes here.
 */
const face = () => $('.chart', root)!.firstElementChild!;

test('a chart tells a screen reader its numbers, and of many those that matter', async () => {
  // As 7 and 60 share no factor, the values are 100 to 159, each once. The largest is at i = 17,
  // where 119 % 60 = 59, hence 18 December; the last, at i = 59, is 100 + 53 = 153.
  const long = Array.from({ length: 60 }, (_, i) => 100 + ((i * 7) % 60));
  const bars = [{ t: '10:00', o: 64, h: 66, l: 63, c: 65, v: 9 }];
  const items = [30, 10].map((value, i) => ({ name: 'АБ'[i], value }));
  const told: [Markup, string][] = [
    [chart('line', sales(4, null, 6), { fmt: (n) => `${n} шт` }), 'Продажи. 1 дек: 4 шт; 3 дек: 6 шт'],
    [
      chart('bar', sales(...long, null)),
      'Продажи. Первое, 1 дек: 100; последнее, 60 дек: 153; наименьшее, 1 дек: 100; наибольшее, 18 дек: 159',
    ],
    [chart('donut', { items }), 'А: 30, доля 75,0%; Б: 10, доля 25,0%'],
    [chart('candles', { bars }), 'Цена. 10:00: 65'],
    [chart('spark', [3, 4]), '3; 4'],
    [chart('line', sales()), 'Продажи'],
    [chart('candles', { bars: [] }), 'Цена'],
  ];
  for (const [markup, words] of told) {
    await show(markup);
    expect(face().ariaDescription).toBe(words);
    await expectUsable(root);
  }
});

test('a chart is called by its label, its panel or its series, and one beside its figure is silent', async () => {
  // Returns the name after a fresh drawing, so each expectation below drops one source of the name
  // and falls back to the next: label, panel title, series.
  const name = async (markup: Markup) => {
    await show(markup);
    return face().ariaLabel;
  };
  expect(await name(panel('Декабрь', chart('line', sales(1, 2), { label: 'Продажи по дням' })))).toBe(
    'Продажи по дням',
  );
  expect(await name(panel('Декабрь', chart('line', sales(1, 2))))).toBe('Декабрь');
  expect(await name(panel(null, chart('line', sales(1, 2))))).toBe('Продажи');
  // The card already says the figure in text, so its small chart gets no name and is hidden from
  // screen readers.
  expect(await name(kpi({ label: 'Продажи', value: 2, spark: { v: [1, 2] } }))).toBeNull();
  expect(face().ariaHidden).toBe('true');
});

test('the arrow keys walk through the points of a chart, each told by itself', async () => {
  const markup = chart('line', sales(4, 5, 6));
  const el = await show(html`${markup}<button>Дальше</button>`);
  await userEvent.keyboard('{Tab}');
  expect(face()).toBe(document.activeElement);
  // Focus alone opens no tooltip; only an arrow, Home or End picks a point.
  expect(tooltip()).toBeUndefined();
  const told = [];
  // The first ArrowLeft starts from the last point. The ArrowLeft after Home stays on the first
  // one, so the walk doesn't wrap round: the values are 6, 5, 4, 4, 5, 6.
  for (const key of ['ArrowLeft', 'ArrowLeft', 'Home', 'ArrowLeft', 'ArrowRight', 'End']) {
    await userEvent.keyboard(`{${key}}`);
    told.push(face().ariaValueText);
    // A mouse that has rested there ends nothing.
    el.dispatchEvent(new PointerEvent('pointerleave'));
    expect(tooltip()).toContain(face().ariaValueText!.split(':')[0]);
  }
  expect(told.map((text) => text!.at(-1)).join('')).toBe('654456');
  expect(told[0]).toBe('3 дек: Продажи 6');
  // Both sides are false when the tooltip is above the chart and both true when it is below; they
  // differ only when it covers part of the chart.
  expect($('#tt')!.getBoundingClientRect().bottom > el.getBoundingClientRect().top).toBe(
    $('#tt')!.getBoundingClientRect().top > el.getBoundingClientRect().bottom,
  );

  // New data show at once, but aren't read out.
  updateChart(markup.id, sales(4, 5, 9));
  expect(tooltip()).toBe('3 дек | 9Продажи');
  expect(face().ariaValueText).toBe('3 дек: Продажи 6');

  const below = vi.fn();
  document.addEventListener('keydown', below);
  await userEvent.keyboard('{Escape}');
  // The first Escape only closes the tooltip and is kept from the document; the value text goes
  // back to the number of values.
  expect([tooltip(), $('.on', el), face().ariaValueText]).toEqual([undefined, null, '3 значения']);
  expect(below).not.toHaveBeenCalled();
  // With nothing left to close, Escape passes through, so whatever surrounds the chart can react
  // to it.
  await userEvent.keyboard('{Escape}');
  expect(below).toHaveBeenCalledOnce();
  document.removeEventListener('keydown', below);

  await userEvent.keyboard('{ArrowRight}{Tab}');
  expect([tooltip(), $('.on', el)]).toEqual([undefined, null]);
});

test('live charts are put into words now and then, and not while they are read', async () => {
  const markup = chart('bar', sales(1));
  await show(markup);
  vi.useFakeTimers();
  // Every call advances the fake clock by 1.6 seconds, less than the pause between two
  // descriptions.
  const now = (value: number) => {
    updateChart(markup.id, sales(value));
    vi.advanceTimersByTime(1600);
    return face().ariaDescription;
  };
  // The first three updates leave the old words in place; the fourth, 6.4 seconds in, brings the
  // newest value, and those between are never put into words.
  expect([2, 3, 4, 5].map(now)).toEqual([1, 1, 1, 5].map((value) => `Продажи. 1 дек: ${value}`));
  (face() as HTMLElement).focus();
  // As long again passes with the focus on the chart, and the description must not change under
  // the reader.
  expect([6, 7, 8, 9].map(now).at(-1)).toBe('Продажи. 1 дек: 5');
  (face() as HTMLElement).blur();
  // Losing the focus catches up at once, without waiting for a timer.
  expect(face().ariaDescription).toBe('Продажи. 1 дек: 9');
});

test('a finger shows the tooltip at once, and it stays until the next tap elsewhere', async () => {
  // Leaves room above the chart, where the tooltip is expected for a touch.
  root.style.top = '200px';
  const el = await show(html`${chart('line', sales(4, 5, 6))}<i data-tt="Вторник">14</i>`);
  const { left, top } = el.getBoundingClientRect();
  // Coordinates start at the chart's left edge and 50 pixels below its top, whatever the target.
  // Only pointerleave is sent without bubbling, as browsers do.
  const finger = (type: string, target: Element, x = 0) =>
    target.dispatchEvent(
      new PointerEvent(type, {
        pointerType: 'touch',
        clientX: left + x,
        clientY: top + 50,
        bubbles: type !== 'pointerleave',
      }),
    );
  finger('pointerdown', $('svg', el)!, 590);
  // Browsers send pointerleave as soon as a finger lifts, so for touch it must not close the
  // tooltip.
  finger('pointerleave', el);
  expect(tooltip()).toBe('3 дек | 6Продажи');
  expect($('#tt')!.getBoundingClientRect().bottom).toBeLessThan(top);
  finger('pointermove', $('svg', el)!, 50);
  expect(tooltip()).toBe('1 дек | 4Продажи');
  finger('pointerdown', $('i', root)!);
  // A tap on another element with a tooltip replaces the text and also clears the mark in the
  // chart.
  expect([tooltip(), $('.on', el)]).toEqual(['Вторник', null]);
  finger('pointerdown', document.body);
  expect(tooltip()).toBeUndefined();
  // The finger has moved the page.
  finger('pointerdown', $('svg', el)!, 50);
  // The browser sends pointercancel when it takes the gesture over for scrolling, and the tooltip
  // must then go.
  finger('pointercancel', $('svg', el)!, 50);
  expect(tooltip()).toBeUndefined();
});

test.each(['gone', 'hidden'])('no tooltip stays behind when its chart is %s', async (how) => {
  const el = await show(chart('line', sales(4, 5, 6)));
  expect(point(el, 300, 50)).toBeDefined();
  await drawn();
  if (how === 'gone') el.remove();
  else root.hidden = true;
  // No event announces that the chart has gone, so the test polls until the tooltip has closed by
  // itself.
  await expect.poll(tooltip).toBeUndefined();
});

test('a heat map is one stop, from which the arrows lead to every cell', async () => {
  const heat = heatHTML(
    ['Пн', 'Вт'],
    ['9', '10'],
    [
      [1, 2],
      [3, null],
    ],
  );
  place(root, html`${heat}<button>Дальше</button>`);
  await expectUsable(root);
  await userEvent.keyboard('{Tab}');
  const told = [tooltip()];
  for (const key of ['ArrowRight', 'ArrowDown', 'ArrowLeft']) {
    await userEvent.keyboard(`{${key}}`);
    told.push(tooltip());
  }
  // Unlike a chart, the map tells its first cell on focus. The empty cell can be reached but shows
  // no tooltip, and ArrowLeft leads on from it.
  expect(told).toEqual(['Пн, 9 | 1', 'Пн, 10 | 2', undefined, 'Вт, 9 | 3']);
  expect(document.activeElement!.ariaLabel).toBe('3');
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe($('button', root));
  // Coming back with Shift+Tab lands on the cell that was left, not on the first one.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(tooltip()).toBe('Вт, 9 | 3');
});
