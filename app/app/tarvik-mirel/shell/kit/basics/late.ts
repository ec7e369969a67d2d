import { afterFrame } from './dom.ts';

/** What a part exports, as far as it can be called. */
type Functions<Part> = {
  [Name in keyof Part as Part[Name] extends (...args: never[]) => unknown ? Name : never]: Part[Name] extends (
    ...args: infer Args
  ) => infer Result
    ? (...args: Args) => Result
    : never;
};

const PARTS: (() => Promise<void>)[] = [];

/**
 * For what the first screen doesn't need: a part of the page that comes right after it, so that the start is quick.
 * Its functions are called as usual:
 *
 *     const { terminal } = late(() => import('./terminal/terminal.ts'));
 *
 * All late parts come at once and in no certain order. Call their functions where something is drawn or done, not while
 * the page is loading; a screen that is asked for even earlier is drawn as soon as it is there.
 */
export function late<Part extends object>(load: () => Promise<Part>): Functions<Part> {
  let part: Part | undefined;
  let coming: Promise<void> | undefined;
  const bring = (): Promise<void> => {
    coming ??= load().then((loaded) => {
      part = loaded;
    });
    return coming;
  };
  PARTS.push(bring);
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

/** Brings all late parts, as soon as the first screen is shown. What people click meanwhile may need them, so it waits. */
export async function bringLate(): Promise<void> {
  const clicks: MouseEvent[] = [];
  const hold = (event: MouseEvent) => {
    event.preventDefault();
    event.stopImmediatePropagation();
    clicks.push(event);
  };
  addEventListener('click', hold, true);
  await new Promise<void>(afterFrame);
  // A late part may have late parts of its own.
  for (const bring of PARTS) await bring();
  removeEventListener('click', hold, true);
  for (const click of clicks) click.target?.dispatchEvent(new MouseEvent('click', click));
}
