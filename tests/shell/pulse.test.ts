/*
 * Tests the moving trace in a real browser: the samples it calculates, the loop that advances and
 * draws it, and the clicks on its labels. PULSE is shared by all of it: pulseSpike() announces an
 * event, pulseStep() adds samples, and pulseStart() sets the loop going for canvases on the page.
 * Tests of the samples step by hand, tests of the loop watch PULSE.count grow or stand still.
 * Because PULSE outlives a test, its speed is put back after each one and counts are compared with
 * earlier values rather than with zero.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, A, EMPTY, element, html, place } from '#kit';
import '#kit/styles.css';
import '#shell/pulse/pulse.css';
import '#shell/pulse/pointer.ts';
import { pulseStart } from '#shell/pulse/loop.ts';
import { PULSE, pulseSpike, pulseStep, SAMPLES } from '#shell/pulse/pulse.ts';
import { mod } from '#shell/router/modules.ts';

let root: HTMLElement;
/**
 * Kept from before any test changes it, so that afterEach can restore it.
 */
const { speed } = PULSE;

beforeEach(() => {
  root = element(html`<main style="position:fixed;left:0;top:0;width:900px"></main>`);
  document.body.append(root);
});

afterEach(() => {
  root.remove();
  PULSE.speed = speed;
});

const channel = (id: string) => PULSE.channels.find((one) => one.id === id)!;
/**
 * The trace is a ring: sample number count − 1 lies at its remainder by SAMPLES. When count is
 * SAMPLES + 1, the newest value is at index 0 again.
 */
const newest = (id: string) => channel(id).trace[(PULSE.count - 1) % SAMPLES];
const frames = async (n: number) => {
  for (let i = 0; i < n; i++) await new Promise((done) => requestAnimationFrame(done));
};

test('events that come together strike together', () => {
  const before = channel('fin').events;
  pulseSpike('fin', 4);
  pulseStep();
  // The second spike comes one step after the first, so their shapes overlap. Together they reach
  // 4 × 1.43 = 5.72, and even with 0.3 taken off by the quiet trace 5.42 remains, just above the
  // limit of 5.4.
  pulseSpike('fin', 4);
  const peaks = Array.from({ length: 12 }, () => {
    pulseStep();
    return newest('fin');
  });
  // 4 × (1.25 + 0.18) where both rise, far above the quiet trace, which stays within 0.3.
  expect(Math.max(...peaks)).toBeGreaterThan(5.4);
  expect(Math.abs(peaks[11])).toBeLessThan(0.3);
  expect(channel('fin').events).toBe(before + 2);
});

test('an event of an unknown channel leaves no mark', () => {
  const flags = PULSE.flags.length;
  pulseSpike('nosuch', 1, 'Событие', 'crm');
  expect(PULSE.flags).toHaveLength(flags);
});

test('the trace moves while it is on the page, unless its speed is next to nothing or motion is not wanted', async () => {
  place(root, html`<canvas data-pulse="mini"></canvas>`);
  pulseStart();
  // The width appears once the loop has taken up the canvas. Before that, a count that stands
  // still would prove nothing.
  await expect.poll(() => $('canvas', root)!.getAttribute('width')).not.toBeNull();
  const count = PULSE.count;
  await expect.poll(() => PULSE.count > count).toBe(true);

  PULSE.speed = 0.0001;
  // Read in the same breath as the speed is set, so no frame can slip in between and change the
  // count.
  const still = PULSE.count;
  await frames(20);
  expect(PULSE.count).toBe(still);

  PULSE.speed = speed;
  // Speed and class are changed without a frame between them. From here on it is the class alone
  // that holds the trace.
  document.body.classList.add('rm');
  await frames(20);
  expect(PULSE.count).toBe(still);
  document.body.classList.remove('rm');
  place(root, html``);
  // The loop gets two frames to notice that its canvas has gone before the count is taken.
  await frames(2);
  const gone = PULSE.count;
  await frames(20);
  expect(PULSE.count).toBe(gone);
});

test('only what can be seen is drawn, and the small pulse glides by itself between two drawings', async () => {
  place(
    root,
    html`<div style="height:100px;overflow:auto"><div style="height:500px"></div><canvas data-pulse="main"></canvas></div>
      <div class="glide" style="height:24px"><canvas data-pulse="mini"></canvas></div>`,
  );
  const [large, small] = $$<HTMLCanvasElement>('canvas', root);
  const drawn = new Map<HTMLCanvasElement, number>();
  // Drawing is counted by canvas through clearRect. The replacement clears nothing, which does not
  // matter here because pixels are not looked at.
  const clear = vi.spyOn(CanvasRenderingContext2D.prototype, 'clearRect').mockImplementation(function (
    this: CanvasRenderingContext2D,
  ) {
    drawn.set(this.canvas, (drawn.get(this.canvas) ?? 0) + 1);
  });
  pulseStart();
  // While there is no animation the rate is undefined, and undefined > 0 is false, so the poll
  // simply goes on.
  await expect.poll(() => small.getAnimations()[0]?.playbackRate > 0).toBe(true);
  drawn.clear();
  const count = PULSE.count;
  await expect.poll(() => PULSE.count > count + 30).toBe(true);
  expect(drawn.get(large)).toBeUndefined();
  // More than thirty samples have passed with fewer than five drawings: in between, the running
  // animation moves the picture, not the loop.
  expect(drawn.get(small)).toBeLessThan(5);
  large.scrollIntoView();
  await expect.poll(() => drawn.get(large)! > 5).toBe(true);
  clear.mockRestore();
});

test('a click on the label of an event opens the module behind it', async () => {
  const opened = vi.fn();
  A.go = ({ dataset }) => opened(dataset.r);
  mod({ id: 'support', name: 'support', icon: 'box', perm: null, render: () => EMPTY });
  place(root, html`<canvas data-pulse="main" style="height:316px"></canvas>`);
  // Nearly stops the trace, so that the label stays where the click is aimed and only the steps
  // made by hand move it.
  PULSE.speed = 0.0001;
  pulseStart();
  const click = (x: number, y: number) => userEvent.click($('canvas', root)!, { position: { x, y } });

  // The flag stands 56 samples back from the right margin; its label ends 8 px before it. It is there once it is drawn.
  await expect
    .poll(async () => {
      pulseSpike('infra', 1, 'Сервер не отвечает', 'support');
      for (let i = 0; i < 60; i++) pulseStep();
      // The point is x = 900 − 24 − 112 − 30 = 734 and y = 6 + 157 = 163. A sample is 2 px wide,
      // and 30 px to the left of the flag is well inside the label, past its gap of 8 px.
      await click(900 - 24 - 56 * 2 - 30, 6 + 3.14 * 50);
      return opened.mock.lastCall;
    })
    .toEqual(['support']);
  // A click where no label stands must open nothing, so the count of one call holds for both the
  // poll and this click.
  await click(400, 6 + 5.5 * 50);
  expect(opened).toHaveBeenCalledTimes(1);
});
