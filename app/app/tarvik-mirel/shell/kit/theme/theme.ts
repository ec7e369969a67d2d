import { $ } from '../basics/dom.ts';
import { slot } from '../basics/open.ts';
import { ic } from '../markup/icons.ts';
import { place } from '../markup/place.ts';
import { mobileOn, phone } from '../state/frame.ts';
import { S } from '../state/state.ts';
import { ACCENTS } from './accents.ts';

const root = document.documentElement;
const systemDark = matchMedia('(prefers-color-scheme: dark)');

/** The theme that a page around this one has preset, if any. */
const HOST_THEME = root.dataset.theme;

export const isDark = (): boolean => {
  const { theme } = root.dataset;
  return theme === 'dark' || (theme !== 'light' && systemDark.matches);
};

const ACCENT_TOKENS = ['--accent', '--accent-2', '--accent-soft', '--accent-text', '--accent-ink'];

/** Shows the accent colour that the user has chosen. */
export function applyAccent(): void {
  const accent = ACCENTS.find(({ id }) => id === S.accent);
  const shades = isDark() ? accent?.dark : accent?.light;
  ACCENT_TOKENS.forEach((token, i) => {
    root.style.setProperty(token, shades?.[i] ?? '');
  });
}

const DRAWN = [
  '--ink',
  '--ink-2',
  '--muted',
  '--accent',
  '--accent-text',
  '--surface',
  '--surface-2',
  '--line',
  '--line-2',
  '--grid',
  '--up',
  '--down',
  '--bad-mark',
  '--warn-mark',
  '--good-mark',
  '--font-ui',
] as const;

/** The present values of tokens, for canvases, which can't read them. */
export const COL = {} as Record<(typeof DRAWN)[number], string>;

export function refreshColors(): void {
  const style = getComputedStyle(root);
  for (const token of DRAWN) COL[token] = style.getPropertyValue(token).trim();
}

/** Shows the theme that the user has chosen. */
export function applyTheme(): void {
  const theme = S.theme === 'system' ? HOST_THEME : S.theme;
  if (theme) root.dataset.theme = theme;
  else delete root.dataset.theme;
  applyAccent();
  refreshColors();
}

/** Draws the desktop view again where it is scrolled to; the frame provides it. */
export const redrawView = slot<() => void>();

let waiting: ReturnType<typeof setTimeout> | undefined;

/** After a change of the theme, draws anew what took its colours while it was drawn. */
export function onThemeChange(): void {
  clearTimeout(waiting);
  waiting = setTimeout(() => {
    applyAccent();
    refreshColors();
    if (!S.logged) return;
    if (mobileOn()) return phone.now?.mRender();
    const button = $('#themebtn');
    if (button) place(button, ic(isDark() ? 'sun' : 'moon', 18));
    redrawView.now?.();
  }, 40);
}

/** Applies the theme and follows the system's and the page's own changes of it. */
export function startTheme(): void {
  applyTheme();
  systemDark.addEventListener('change', onThemeChange);
  new MutationObserver(onThemeChange).observe(root, { attributeFilter: ['data-theme'] });
}
