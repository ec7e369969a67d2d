/*
 * Mounts cards and figures in a real page with the kit's stylesheet and checks their measured
 * heights and positions, so a change in CSS can fail it as easily as one in markup. Each test
 * appends a single main element, which the hook then removes.
 */
import { afterEach, expect, test } from 'vitest';
import { $, $$, coTile, drawCharts, element, html, kpi, named, panel } from '#kit';
import '#kit/styles.css';

const LONG = 'Общество с ограниченной ответственностью «Северо-Западная торгово-промышленная компания»';

afterEach(() => $('main')?.remove());

test.each([360, 500, 900])('the run of a figure never makes its line higher (%i px)', async (width) => {
  const figure = { label: 'Выручка', value: '2,73 млрд ₽', dl: 'за год' };
  // Each row pairs the same figure with itself, and only the first of the two may get the run, so
  // the two rows differ in nothing else.
  const line = (spark?: { v: number[] }) => html`<div class="kpis">${kpi({ ...figure, spark })}${kpi(figure)}</div>`;
  document.body.append(element(html`<main style="width:${width}px">${line()}${line({ v: [1, 3, 2, 5] })}</main>`));
  drawCharts();
  const [plain, withRun] = $$('.kpis').map((el) => el.offsetHeight);
  expect(withRun).toBe(plain);
  const [value, run] = $$('.kpis:last-child .kpi:first-child > :is(.value, .chart)').map((el) =>
    el.getBoundingClientRect(),
  );
  expect(run.left).toBeGreaterThanOrEqual(value.right);
});

test('a long name takes two lines, on every kind of card', () => {
  const cards = (name: string) => [
    html`<div class="xcard">${named(coTile(name), name, name)}</div>`,
    html`<div class="kcard"><div class="row"><b class="grow">${name}</b></div></div>`,
    html`<div class="cards">${panel(name, '')}</div>`,
    kpi({ label: name, value: 1 }),
    html`<div class="item"><div><b>${name}</b></div></div>`,
  ];
  document.body.append(element(html`<main style="width:240px">${cards(LONG)}${cards(`${LONG} ${LONG}`)}</main>`));
  const heights = $$('main > *').map((el) => el.offsetHeight);
  // The first five heights belong to the single name and the last five to the doubled one, in the
  // same order of cards.
  expect(heights.slice(5)).toEqual(heights.slice(0, 5));
});
