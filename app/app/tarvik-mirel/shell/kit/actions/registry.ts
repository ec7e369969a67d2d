import type { MenuItem } from '../overlays/menu.ts';

/**
 * What happens when an element that names the action is used. Code may call it too, then without an event.
 * It may say what kind of element it serves: `A.find = (field: HTMLInputElement) => …`; a method's parameters allow that.
 */
export type Action = { run(el: HTMLElement, event?: Event): unknown }['run'];

/**
 * Actions by name. An element names the one for a click in `data-a`, for a change in `data-ch`
 * and for typing in `data-in`, and carries the arguments in further data attributes.
 */
export const A: Record<string, Action | undefined> = {};

/** Callbacks of switches (the new state), segments and chips (their `data-v`), named in `data-fn`. */
// biome-ignore lint/suspicious/noExplicitAny: a switch passes a boolean, a segment a text; each callback names its own.
export const FN: Record<string, ((value: any, el: HTMLElement) => void) | undefined> = {};

/** Menus by name, for buttons with the action "menu". */
export const MENUS: Record<string, ((anchor: HTMLElement) => MenuItem[]) | undefined> = {};

/** What a board does with a card dropped on another column. */
export const KB_DROP: Record<string, ((card: string, column: string) => void) | undefined> = {};

/** Runs an action by name, when something has registered it. */
export const run = (name: string, el: HTMLElement = document.documentElement): unknown => A[name]?.(el);
