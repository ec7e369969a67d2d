import { clamp } from '../../basics/lists.ts';
import { isDark } from '../../theme/theme.ts';

const LIGHT =
  '#cde2fb #b7d3f6 #9ec5f4 #86b6ef #6da7ec #5598e7 #3987e5 #2a78d6 #256abf #1c5cab #184f95 #104281 #0d366b'.split(' ');
const DARK = '#142847 #163566 #184f95 #1c5cab #256abf #2a78d6 #3987e5 #5598e7 #6da7ec #86b6ef #9ec5f4'.split(' ');

/** A colour for a place between 0 and 1, from what recedes in the present theme to what stands out. */
export function seqColor(t: number): string {
  const scale = isDark() ? DARK : LIGHT;
  return scale[Math.round(clamp(t, 0, 1) * (scale.length - 1))];
}

/** The colour of text that can be read on a colour given as "#86b6ef". */
export function inkOn(color: string): string {
  const [r, g, b] = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16) / 255);
  return 0.2126 * r + 0.7152 * g + 0.0722 * b > 0.55 ? '#0E1220' : '#FFFFFF';
}
