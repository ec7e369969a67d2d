/** The first element that matches, inside `root` or on the whole page. */
export const $ = <E extends HTMLElement = HTMLElement>(selector: string, root: ParentNode = document): E | null =>
  root.querySelector<E>(selector);

/** Every element that matches, in document order. */
export const $$ = <E extends HTMLElement = HTMLElement>(selector: string, root: ParentNode = document): E[] => [
  ...root.querySelectorAll<E>(selector),
];

/** Whether the element takes typed text, so that single keys belong to it. */
export const isTyping = (el: Element | null = document.activeElement): boolean =>
  el instanceof HTMLElement && (el.isContentEditable || /^(INPUT|TEXTAREA|SELECT)$/.test(el.tagName));
