import type { IconNode } from 'lucide';
import { EMPTY, type Markup, raw } from './html.ts';
import { ICONS } from './icon-table.ts';

const drawn = new Map<string, Markup>();

function draw(shapes: IconNode, size: number, cls: string): Markup {
  let inside = '';
  for (const [tag, attrs] of shapes) {
    inside += `<${tag}`;
    for (const key in attrs) inside += ` ${key}="${attrs[key]}"`;
    inside += '/>';
  }
  return raw(
    `<svg class="ic ${cls}" width="${size}" height="${size}" viewBox="0 0 24 24" aria-hidden="true">${inside}</svg>`,
  );
}

/** A line icon in the colour of the text around it. An unknown name shows a circle. */
export function ic(name: string, size = 16, cls = ''): Markup {
  const key = `${name} ${size} ${cls}`;
  let icon = drawn.get(key);
  if (!icon) {
    if (import.meta.env.DEV && !ICONS[name]) console.warn('icon', name);
    icon = draw(ICONS[name] ?? ICONS.circle!, size, cls);
    drawn.set(key, icon);
  }
  return icon;
}

/** The icon, or nothing when none is named. */
export const icIf = (name: string | undefined, size?: number): Markup => (name ? ic(name, size) : EMPTY);

/** The mark of the product: a pulse. */
export const logoSVG = (size = 20): Markup => ic('mirel', size, 'logo');
