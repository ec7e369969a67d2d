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
 * For what the first screen doesn't need: a part of the page that is read and run right after it, so that the start is
 * quick. Its functions are called as usual:
 *
 *     const { terminal } = late(() => import('./terminal/terminal.ts'));
 *
 * All late parts come at once and in no certain order, and before that as soon as one of them is called. Call their
 * functions where something is drawn or done, not while the page is loading.
 *
 * One that is `rare` comes only when it is called, however long that takes to happen.
 */
export function late<Part extends object>(load: () => Promise<Part>, rare = false): Functions<Part> {
  let part: Part | undefined;
  const bring = async (): Promise<void> => {
    COMING.delete(bring);
    part = await load();
  };
  // Where it can't be there at once, it comes with the others, before the start.
  if (!rare || !self.parts) COMING.add(bring);
  const call = (name: PropertyKey, args: unknown[]): unknown => {
    // In the built page, a part is there at once when it is asked for. In any other, all come before the start.
    part ??= load() as unknown as Part;
    return (part as Record<PropertyKey, (...args: unknown[]) => unknown>)[name](...args);
  };
  return new Proxy({} as Functions<Part>, {
    get:
      (_, name) =>
      (...args: unknown[]) =>
        call(name, args),
  });
}

/** Brings all late parts. */
export async function bringLate(): Promise<void> {
  // A late part may have late parts of its own.
  for (const bring of COMING) await bring();
}
