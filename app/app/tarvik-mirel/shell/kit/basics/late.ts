/** What a part exports, as far as it can be called. */
type Functions<Part> = {
  [Name in keyof Part as Part[Name] extends (...args: never[]) => unknown ? Name : never]: Part[Name] extends (
    ...args: infer Args
  ) => infer Result
    ? (...args: Args) => Result
    : never;
};

/** Brings the parts that aren't there yet. */
const COMING = new Set<() => Promise<void>>();

/**
 * For what the first screen doesn't need: a part of the page that comes right after it, so that the start is quick.
 * Its functions are called as usual:
 *
 *     const { terminal } = late(() => import('./terminal/terminal.ts'));
 *
 * All late parts come at once and in no certain order. Call their functions where something is drawn or done, not while
 * the page is loading. Whoever is even quicker waits: the call throws the promise of the part, and the screen is drawn,
 * or the action run, once it is there.
 */
export function late<Part extends object>(load: () => Promise<Part>): Functions<Part> {
  let part: Part | undefined;
  let coming: Promise<void> | undefined;
  const bring = (): Promise<void> => {
    coming ??= load().then((loaded) => {
      part = loaded;
      COMING.delete(bring);
    });
    return coming;
  };
  COMING.add(bring);
  const call = (name: PropertyKey, args: unknown[]): unknown => {
    if (!part) throw bring();
    return (part as Record<PropertyKey, (...args: unknown[]) => unknown>)[name](...args);
  };
  return new Proxy({} as Functions<Part>, {
    get:
      (_, name) =>
      (...args: unknown[]) =>
        call(name, args),
  });
}

/** Whether all late parts are there. */
export const isWhole = (): boolean => !COMING.size;

/** Brings all late parts. Work that goes on by itself awaits this first, since nobody hears the promise that it throws. */
export async function bringLate(): Promise<void> {
  // A late part may have late parts of its own.
  for (const bring of COMING) await bring();
}
