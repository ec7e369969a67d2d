import { slot } from '../basics/open.ts';
import { S } from '../state/state.ts';

const root = document.documentElement;
const systemDark = matchMedia('(prefers-color-scheme: dark)');

/** The theme that a page around this one has preset, if any. */
const HOST_THEME = root.dataset.theme;

export const isDark = (): boolean => {
  const { theme } = root.dataset;
  return theme === 'dark' || (theme !== 'light' && systemDark.matches);
};

function showTheme(): void {
  const theme = S.theme === 'system' ? HOST_THEME : S.theme;
  if (theme) root.dataset.theme = theme;
  else delete root.dataset.theme;
  root.dataset.accent = S.accent;
}

/** Shows the theme and the accent colour that the user has chosen. */
export function applyTheme(): void {
  showTheme();
  refreshColors();
}

const COLORS = ['--ink', '--ink-2', '--muted', '--accent', '--surface', '--line', '--line-2', '--grid'] as const;

/** The present values of tokens, for canvases, which can't read them. */
export const COL = {} as Record<(typeof COLORS)[number] | '--font-ui', string>;

export function refreshColors(): void {
  const probe = document.body.appendChild(document.createElement('i'));
  // Contrast themes would give every text the same colour.
  probe.style.forcedColorAdjust = 'none';
  const style = getComputedStyle(probe);
  for (const token of COLORS) {
    probe.style.color = `var(${token})`;
    COL[token] = style.color;
  }
  COL['--font-ui'] = style.fontFamily;
  probe.remove();
}

/** Draws the page again where it is scrolled to; the frame provides it. */
export const redrawView = slot<() => void>();

let waiting: ReturnType<typeof setTimeout> | undefined;

/** After a change of the theme, draws anew what took its colours while it was drawn. */
export function onThemeChange(): void {
  clearTimeout(waiting);
  waiting = setTimeout(() => {
    refreshColors();
    redrawView.now?.();
  }, 40);
}

/** Shows the theme and follows the system's and the page's own changes of it. */
export function startTheme(): void {
  showTheme();
  systemDark.addEventListener('change', onThemeChange);
  new MutationObserver(onThemeChange).observe(root, { attributeFilter: ['data-theme'] });
}
