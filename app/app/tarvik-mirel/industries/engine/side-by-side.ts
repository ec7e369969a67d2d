/** Something that takes a while. Times are minutes since midnight. */
interface Span<T> {
  from: number;
  to: number;
  item: T;
}

/** A span with its place among those that overlap it. */
export interface Placed<T> extends Span<T> {
  lane: number;
  /** When each of the lanes ends that stand side by side there. All on them share the list, so its length holds for all. */
  lanes: number[];
}

/** Gives spans that overlap lanes side by side, in the order of their times. */
export function sideBySide<T>(spans: readonly Span<T>[]): Placed<T>[] {
  let lanes: number[] = [];
  return spans
    .toSorted((a, b) => a.from - b.from)
    .map(({ from, to, item }) => {
      if (lanes.every((end) => end <= from)) lanes = [];
      const left = lanes.findIndex((end) => end <= from);
      const lane = left < 0 ? lanes.length : left;
      lanes[lane] = to;
      return { from, to, item, lane, lanes };
    });
}

/** For less than that nobody comes. */
const SHORTEST = 10;

/**
 * The free times between those taken, which are in order. Each goes up to the next step, or to where one of those begins or
 * ends that have become free again.
 */
export function freeTimes(
  taken: readonly Span<unknown>[],
  freed: readonly Span<unknown>[],
  from: number,
  to: number,
  step: number,
): Span<undefined>[] {
  const edges = freed.flatMap((span) => [span.from, span.to]);
  const free: Span<undefined>[] = [];
  let at = from;
  for (const next of [...taken, { from: to, to }]) {
    while (at < next.from) {
      const end = Math.min(next.from, at - (at % step) + step, ...edges.filter((edge) => edge > at));
      if (end - at >= SHORTEST) free.push({ from: at, to: end, item: undefined });
      at = end;
    }
    at = Math.max(at, next.to);
  }
  return free;
}
