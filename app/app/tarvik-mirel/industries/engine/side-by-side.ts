/** Something that takes a while. Times are minutes since midnight. */
interface Span<T> {
  from: number;
  to: number;
  item: T;
}

/** A span with its place among those that overlap it. */
export interface Placed<T> extends Span<T> {
  lane: number;
  /** When each of the lanes ends that stand side by side there. */
  lanes: number[];
}

/** Gives spans that overlap lanes side by side, in the order of their times. None is shorter than `least`. */
export function sideBySide<T>(spans: readonly Span<T>[], least: number): Placed<T>[] {
  let lanes: number[] = [];
  return spans
    .toSorted((a, b) => a.from - b.from)
    .map(({ from, to, item }) => {
      if (lanes.every((end) => end <= from)) lanes = [];
      const left = lanes.findIndex((end) => end <= from);
      const lane = left < 0 ? lanes.length : left;
      lanes[lane] = Math.max(to, from + least);
      return { from, to: lanes[lane], item, lane, lanes };
    });
}

/** For less than that nobody comes. */
const SHORTEST = 10;

/** A time at which there is nothing. */
export interface Free {
  from: number;
  to: number;
  item?: undefined;
}

/** The free times between spans that are in order, each up to the next step. */
export function freeTimes(spans: readonly Pick<Free, 'from' | 'to'>[], from: number, to: number, step: number): Free[] {
  const free: Free[] = [];
  let at = from;
  for (const next of [...spans, { from: to, to }]) {
    while (at < next.from) {
      const end = Math.min(next.from, at - (at % step) + step);
      if (end - at >= SHORTEST) free.push({ from: at, to: end });
      at = end;
    }
    at = Math.max(at, next.to);
  }
  return free;
}
