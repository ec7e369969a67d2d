import { A, eachUser, fmx, html, type Markup, type Piece, S, seg } from '#kit';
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

/** One of the views of a screen: what the screen is about then, the name, and what there is to see. */
type View = readonly [p: string, label: string, body: () => Piece];

/**
 * The same for a screen whose views can be led to, by what it is about; the first one is there for all else. "Назад" leads
 * out of the screen, whatever has been looked at there.
 */
export function views(action: string, label: string, all: readonly View[]): (p: string) => Markup {
  A[action] = ({ dataset: { v = '' } }) => {
    S.m.p = v;
    mRender();
  };
  const options = all.map(([v, name]) => [v, name] as const);
  return (p) => {
    const [now, , body] = all.find(([v]) => v === p) ?? all[0];
    return html`${seg(options, now, action, undefined, label)}${body()}`;
  };
}
