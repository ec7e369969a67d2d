import { $, $$ } from '#kit';

/** What an element says, with plain spaces. */
export const words = (el: Element | null | undefined): string => (el?.textContent ?? '').replace(/\s+/g, ' ').trim();

/** What the element there says; nothing when it isn't on the page. */
export const text = (selector: string): string | undefined => {
  const el = $(selector);
  return el ? words(el) : undefined;
};

/** The figures at the top of the screen. */
export const figures = (): string[] => $$('#view .kpi .value').map(words);
