import type { Data } from '#kit';

/** Something that the assistant does for the user. Some have to hear what it is about. */
export interface Deed {
  (about?: string): void;
  /** Whether it can be done now: the user may, and something is left to do. */
  can(about?: string): boolean;
}

/** What buttons can have the assistant do, by the names that follow "do:". */
export const DO: Record<string, Deed | undefined> = Object.create(null);

/** Finds what a button asks for: "createPO", or "sendKp:D-1044" with what it is about. */
export function deedOf(what: string): [deed: Deed | undefined, about?: string] {
  const [, name, about] = /^(\w+):?(.*)/s.exec(what) ?? [];
  return [DO[name], about];
}

/** What a button does that has the assistant do something; nothing while that can't be done. */
export function does(what: string): Data | undefined {
  const [deed, about] = deedOf(what);
  return deed?.can(about) ? { a: 'aiAct', v: `do:${what}` } : undefined;
}
