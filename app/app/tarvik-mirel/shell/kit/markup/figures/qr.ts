import { hashStr, rnd } from '../../basics/random.ts';
import { html, type Markup } from '../html.ts';

/** The squares of a side, and of the marks in three of the corners. */
const SIDE = 25;
const MARK = 7;

/** What a square of a corner mark shows, by its place in it: a frame and a core. The ring around the mark stays empty. */
function marked(x: number, y: number): boolean {
  const ring = Math.max(Math.abs(x - 3), Math.abs(y - 3));
  return ring === 3 || ring < 2;
}

/**
 * A picture in the manner of a QR code, always the same for the same seed. It encodes nothing:
 * where a phone would be led from here, there is no server to lead it to.
 */
export function qrSVG(seed: string, size = 168, label = 'QR-код для оплаты'): Markup {
  const next = rnd(hashStr(seed));
  let path = '';
  for (let y = 0; y < SIDE; y++)
    for (let x = 0; x < SIDE; x++) {
      const isDark = next() < 0.48;
      const [left, top] = [x <= MARK, y <= MARK];
      const [right, bottom] = [x >= SIDE - MARK - 1, y >= SIDE - MARK - 1];
      const isCorner = (left && (top || bottom)) || (right && top);
      const shows = isCorner ? marked(right ? SIDE - 1 - x : x, bottom ? SIDE - 1 - y : y) : isDark;
      if (shows) path += `M${x} ${y}h1v1h-1z`;
    }
  return html`<svg class="qr" width="${size}" height="${size}" viewBox="-2 -2 ${SIDE + 4} ${SIDE + 4}" role="img" aria-label="${label}"><path d="${path}"/></svg>`;
}
