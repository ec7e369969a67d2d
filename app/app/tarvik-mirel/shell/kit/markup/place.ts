import type { Markup } from './html.ts';

/** Puts markup on the page in place of what the element holds. All markup comes to the page through this file. */
export function place(target: Element, markup: Markup): void {
  target.innerHTML = markup.text;
}

/** The one element that the markup describes, not yet on the page. */
export function element<E extends HTMLElement = HTMLElement>(markup: Markup): E {
  const template = document.createElement('template');
  template.innerHTML = markup.text.trim();
  return template.content.firstElementChild as E;
}
