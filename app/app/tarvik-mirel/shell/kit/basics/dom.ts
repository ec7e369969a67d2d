/** The first element that matches, inside `root` or on the whole page. */
export const $ = <E extends HTMLElement = HTMLElement>(selector: string, root: ParentNode = document): E | null =>
  root.querySelector<E>(selector);

/** Every element that matches, in document order. */
export const $$ = <E extends HTMLElement = HTMLElement>(selector: string, root: ParentNode = document): E[] => [
  ...root.querySelectorAll<E>(selector),
];

/** Finds something in the frame that is shown. The other one, of the phone or the desktop, may wait with the same. */
export const inFrame = <E extends HTMLElement = HTMLElement>(selector: string): E | null =>
  $<E>(`${selector}:not([hidden] *)`);

/** The element, or what does the same in its place, about the same item, since the page was drawn anew. */
export function standing(el: HTMLElement, root: ParentNode = document): HTMLElement | undefined {
  if (el.isConnected) return el;
  const use = JSON.stringify(el.dataset);
  if (use === '{}') return;
  const about = (one: HTMLElement) => one.closest<HTMLElement>('about-item')?.dataset.id;
  // An element that was taken out of its item alone no longer says which item that was.
  const item = about(el);
  return $$(el.localName, root).find(
    (other) => JSON.stringify(other.dataset) === use && (!item || about(other) === item),
  );
}

/** What a key leads to from the focused one of several elements: the arrows to its neighbours, Home and End to the ends. */
export function stepTo(
  all: readonly HTMLElement[],
  key: string,
  arrows: readonly [back: string, on: string],
): HTMLElement | undefined {
  const at = all.indexOf(document.activeElement as HTMLElement);
  const next = { [arrows[0]]: at - 1, [arrows[1]]: at + 1, Home: 0, End: -1 }[key];
  return next === undefined ? undefined : all.at(next % all.length);
}

/**
 * Whether the focus is where this key types something. A list of choices takes only letters and digits, to look for them.
 * A message that has interrupted somebody takes all that is still meant for the text.
 */
export const isTyping = (code = 'Key'): boolean =>
  !!document.activeElement?.matches(
    `input:not([type=checkbox], [type=range]), textarea, [contenteditable], .toast${/^(Key|Digit)/.test(code) ? ', select' : ''}`,
  );

/** Brings an element into sight in the nearest place that scrolls, and moves nothing around that. */
export function intoSight(element: Element | null | undefined): void {
  const nearby = { block: 'nearest', inline: 'nearest', container: 'nearest' } as const;
  element?.scrollIntoView(nearby);
}

/** Brings the field in which somebody is typing back into sight, when what surrounds it has another size by now. */
export function typedIntoSight(): void {
  const field = document.activeElement!;
  if (isTyping()) intoSight(field.closest('.field, .composer') ?? field);
}

/** Runs something as soon as the page shows what has changed until now. */
export function afterFrame(run: () => void): void {
  // A hidden page shows no frames.
  if (document.hidden) setTimeout(run);
  else requestAnimationFrame(() => setTimeout(run));
}
