import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { $, A, element, html, place } from '#kit';
import '#kit/styles.css';
import '#shell/pulse/pointer.ts';
import { pulseStart } from '#shell/pulse/loop.ts';
import { KEPT, level, PULSE, pulseSpike, pulseStep } from '#shell/pulse/pulse.ts';

let root: HTMLElement;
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
const newest = (id: string) => channel(id).trace[(PULSE.count - 1) % KEPT];
const frames = async (n: number) => {
  for (let i = 0; i < n; i++) await new Promise((done) => requestAnimationFrame(done));
};

test('events that come together strike together', () => {
  const before = channel('fin').events;
  pulseSpike('fin', 4);
  pulseStep();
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
