/*
 * Checks that the theme and accent in `S` reach the page's CSS variables, and that `COL` holds the
 * same colours ready for canvases. `S` takes effect only once `applyTheme` is called, so every
 * change of it is followed by that call, also when the defaults are restored after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { applyTheme, COL, isDark, onThemeChange, redrawView, refreshColors, S } from '#kit';
import '#kit/styles.css';

const root = document.documentElement;

/** What a colour looks like on the page. */
function shown(color: string): string {
  // The browser turns any notation into one computed form, so a hex colour and a variable can be
  // compared as strings.
  root.style.color = color;
  return getComputedStyle(root).color;
}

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
  expect([shown('var(--accent)'), shown('var(--accent-ink)')]).toEqual([shown(fill), shown(ink)]);
  expect(COL['--accent']).toBe(shown(fill));
});

test('"system" follows the system', () => {
  // Dark is applied first, so that "system" has a set theme to take away.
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
  applyTheme();
  // The changes come at 0 and 30 ms. Nothing may be redrawn by 60 ms, and exactly one redraw must
  // have happened by 90.
  for (const theme of ['light', 'dark']) {
    root.dataset.theme = theme;
    onThemeChange();
    vi.advanceTimersByTime(30);
  }
  expect(redraw).not.toHaveBeenCalled();
  vi.advanceTimersByTime(30);
  expect(redraw).toHaveBeenCalledTimes(1);
  expect(COL['--accent']).toBe(shown('#8B66F5'));
  redrawView.now = before;
});

test('canvases take the colours of high contrast, too', () => {
  document.body.classList.add('a11y-hc');
  refreshColors();
  // `COL` keeps what was read while the class was on, so it can be compared after the class is
  // gone.
  document.body.classList.remove('a11y-hc');
  expect(COL['--muted']).toBe(shown('color-mix(in srgb, var(--ink) 76%, var(--surface))'));
});

test('canvases take no colour half-way to another where motion is not wanted', () => {
  document.body.classList.add('rm');
  refreshColors();
  document.body.classList.remove('rm');
  // A running transition would give a colour between the old and the new; these must already be
  // the final ones.
  for (const token of ['--surface', '--line', '--accent'] as const) expect(COL[token]).toBe(shown(`var(${token})`));
});
