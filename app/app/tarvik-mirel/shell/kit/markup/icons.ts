import { EMPTY, type Markup, raw } from './html.ts';
import { ICONS } from './icon-table.ts';

const drawn = new Map<string, Markup>();

function draw(name: string, size: number, cls: string): Markup {
  const shapes = ICONS[name] ?? ICONS.circle;
  const inside = shapes.map(([tag, attrs]) => {
    const list = Object.entries(attrs).map(([key, value]) => ` ${key}="${value}"`);
    return `<${tag}${list.join('')}/>`;
  });
  return raw(
    `<svg class="ic${cls && ` ${cls}`}" width="${size}" height="${size}" viewBox="0 0 24 24" aria-hidden="true">${inside.join('')}</svg>`,
  );
}

/** A line icon in the colour of the text around it. An unknown name shows a circle. */
export function ic(name: string, size = 16, cls = ''): Markup {
  const key = `${name} ${size} ${cls}`;
  let icon = drawn.get(key);
  if (!icon) {
    icon = draw(name, size, cls);
    drawn.set(key, icon);
  }
  return icon;
}

/** The icon, or nothing when none is named. */
export const icIf = (name: string | undefined, size?: number): Markup => (name ? ic(name, size) : EMPTY);

/** The mark of the product: a pulse. */
export const logoSVG = (size = 20): Markup =>
  raw(
    `<svg class="ic logo" width="${size}" height="${size}" viewBox="0 0 24 24" aria-hidden="true"><polyline points="2 13 5.5 13 7.7 7 11.3 19 14.7 5 16.8 13 22 13"/></svg>`,
  );
