import { A, eachUser, fmx, type Markup, seg } from '#kit';
import { mRender } from './render.ts';

/** What a screen shows out of a few things. */
export interface Choice<V extends string> {
  now: V;
  /** Lets people choose another. `count` tells how many things each has to show. */
  html(count?: (value: V) => number): Markup;
}

/** Such a choice, by the names of its values. `action` is its own, and each user begins with `first`. */
export function choice<V extends string>(
  action: string,
  label: string,
  values: Readonly<Record<V, string>>,
  first: NoInfer<V>,
): Choice<V> {
  const chosen: Choice<V> = {
    now: first,
    html(count) {
      const options = Object.entries<string>(values).map(
        ([v, name]) => [v, count ? `${name} ${fmx(count(v as V))}` : name] as const,
      );
      return seg(options, chosen.now, action, undefined, label);
    },
  };
  eachUser(() => {
    chosen.now = first;
  });
  A[action] = ({ dataset: { v } }) => {
    chosen.now = v as V;
    mRender();
  };
  return chosen;
}
