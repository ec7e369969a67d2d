import type { Point } from '#kit/charts/drawing.ts';

/** Where a name stands: its anchor as seen from its dot, and which end of it is there. */
export interface Spot {
  x: number;
  y: number;
  end: 'start' | 'middle' | 'end';
}

/** Where a name may stand beside its dot, the best first. */
const SPOTS: readonly Spot[] = [
  { x: 10, y: -10, end: 'start' },
  { x: 12, y: 4, end: 'start' },
  { x: 10, y: 19, end: 'start' },
  { x: -10, y: -10, end: 'end' },
  { x: -12, y: 4, end: 'end' },
  { x: -10, y: 19, end: 'end' },
  { x: 0, y: -14, end: 'middle' },
  { x: 0, y: 24, end: 'middle' },
];

const LINE = 16;
const LETTER = 8;

/** What part of a name stands left of its anchor. */
const LEFT = { start: 0, middle: 0.5, end: 1 };

/**
 * Finds a spot for each name where it covers as few of the lines, dots and other names as can be. `scale` says how much
 * larger than usual dots and names are drawn, compared with the map.
 */
export function placeNames(
  names: readonly (readonly [name: string, dot: Point])[],
  lines: readonly Point[],
  [width, height]: Point,
  scale: number,
): Spot[] {
  const taken = [...lines, ...names.flatMap(([, dot]) => Array<Point>(LINE).fill(dot))];
  return names.map(([name, [dotX, dotY]]) => {
    const length = name.length * LETTER * scale;
    const line = LINE * scale;
    const spots = SPOTS.map((spot) => {
      const left = dotX + spot.x * scale - length * LEFT[spot.end];
      const top = dotY + (spot.y + 3) * scale - line;
      const isOut = left < 0 || left + length > width || top < 0 || top + line > height;
      const covered = taken.filter(([x, y]) => x > left - 3 && x < left + length + 3 && y > top && y < top + line);
      return { spot, left, cost: isOut ? Number.POSITIVE_INFINITY : covered.length };
    });
    const best = spots.reduce((one, other) => (other.cost < one.cost ? other : one));
    for (const y of [-13, 3])
      for (let x = 0; x <= length; x += 2) taken.push([best.left + x, dotY + (best.spot.y + y) * scale]);
    return best.spot;
  });
}
