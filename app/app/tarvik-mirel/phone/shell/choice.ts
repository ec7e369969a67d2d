import { A, eachUser, type Markup, seg } from '#kit';
import { mRender } from './render.ts';

/** What a screen shows out of a few things. */
export interface Choice<V extends string> {
  now: V;
  /** Lets people choose another. */
  html(): Markup;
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
    html: () => seg(Object.entries<string>(values), chosen.now, action, undefined, label),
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
