/** A function that later sections may change. It is called as usual. */
export interface Open<Args extends unknown[], Result> {
  (...args: Args): Result;
  /** Puts behaviour around all that stands so far; the wrap made last runs first. */
  wrap(make: (inner: (...args: Args) => Result) => (...args: Args) => Result): void;
}

/** Makes a function open: `renderView.wrap((inner) => (keep) => (locked() ? lockPage() : inner(keep)))`. */
export function open<Args extends unknown[], Result>(base: (...args: Args) => Result): Open<Args, Result> {
  let current = base;
  const call = (...args: Args) => current(...args);
  return Object.assign(call, {
    wrap(make: (inner: typeof base) => typeof base) {
      current = make(current);
    },
  });
}

/** A place for one thing that a higher floor provides, or that is absent. */
export interface Slot<T> {
  now?: T;
}

export const slot = <T>(): Slot<T> => ({});
