import { afterEach, expect, test, vi } from 'vitest';
import { applyTheme, COL, isDark, onThemeChange, redrawView, S } from '#kit';
import '#kit/styles.css';

const root = document.documentElement;
const token = (name: string) => getComputedStyle(root).getPropertyValue(name);

afterEach(() => {
  Object.assign(S, { theme: 'system', accent: 'ultra' });
  applyTheme();
  vi.useRealTimers();
});

test.each([
  ['light', 'ultra', '#3346f0', '#ffffff'],
  ['dark', 'ultra', '#5d6cff', '#ffffff'],
  ['dark', 'graphite', '#D7DBE3', '#0E1220'],
  ['light', 'ocean', '#0A74A8', '#FFFFFF'],
  ['dark', 'no such accent', '#5d6cff', '#ffffff'],
] as const)('the %s theme with the accent %s', (theme, accent, fill, ink) => {
  Object.assign(S, { theme, accent });
  applyTheme();
  expect(isDark()).toBe(theme === 'dark');
  expect([token('--accent'), token('--accent-ink')]).toEqual([fill, ink]);
  expect(COL['--accent']).toBe(fill);
});

test('"system" follows the system', () => {
  S.theme = 'dark';
  applyTheme();
  S.theme = 'system';
  applyTheme();
  expect(root.dataset.theme).toBeUndefined();
  expect(isDark()).toBe(matchMedia('(prefers-color-scheme: dark)').matches);
});

test('quick changes of the theme are answered once, with the colours of the last', () => {
  vi.useFakeTimers();
  const redraw = vi.fn();
  const before = redrawView.now;
  redrawView.now = redraw;
  S.accent = 'violet';
  for (const theme of ['light', 'dark']) {
    root.dataset.theme = theme;
    onThemeChange();
    vi.advanceTimersByTime(30);
  }
  expect(redraw).not.toHaveBeenCalled();
  vi.advanceTimersByTime(30);
  expect(redraw).toHaveBeenCalledTimes(1);
  expect(COL['--accent']).toBe('#8B66F5');
  redrawView.now = before;
});
