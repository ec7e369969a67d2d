/*
 * Pins the first numbers of the seeded generator, and shows which different seeds start alike.
 */
import { expect, test } from 'vitest';
import { rnd } from '#kit';

test('a seed gives the same numbers everywhere, since demo data are made of them', () => {
  const next = rnd(1);
  expect([next(), next(), next()].map((n) => n.toFixed(10))).toEqual(['0.6270739406', '0.0027357212', '0.5274470400']);
  expect(rnd(0)()).toBe(rnd(1)());
  expect(rnd(-1)()).toBe(rnd(2 ** 32 - 1)());
});
