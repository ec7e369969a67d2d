import { focusBack, wayBack } from '../overlays/focus.ts';
import { html, type Markup, raw } from './html.ts';

// All markup comes to the page through this file.

function parse(markup: Markup): DocumentFragment {
  const template = document.createElement('template');
  template.innerHTML = markup.text.trim();
  return template.content;
}

/** The markup's elements as they would stand in the target. */
const parseFor = (target: Element, markup: Markup): ParentNode =>
  target instanceof SVGElement ? element(html`<svg>${markup}</svg>`) : parse(markup);

/** The one element that the markup describes, not yet on the page. */
export const element = <E extends HTMLElement = HTMLElement>(markup: Markup): E => parse(markup).firstElementChild as E;

/** Puts markup on the page in place of all that the element holds. */
export function place(target: Element, markup: Markup): void {
  target.innerHTML = markup.text;
}

/** Where the text that somebody has marked begins and ends. The browser lays the page out whenever it is asked for that. */
let marks: (Node | null)[] = [];
document.addEventListener('selectionchange', () => {
  const { isCollapsed, anchorNode, focusNode } = getSelection()!;
  marks = isCollapsed ? [] : [anchorNode, focusNode];
});

/** Whether a marked text begins or ends in the element. What moves by itself waits then, as a change would unmark it. */
export const isMarked = (el: Element): boolean => marks.some((node) => el.contains(node));

/** Whether somebody would miss the element when they copy the text that they have marked. */
export function isAmongMarked(el: Element): boolean {
  const isAfter = (node: Node | null) => node && node.compareDocumentPosition(el) & Node.DOCUMENT_POSITION_FOLLOWING;
  return marks.length > 0 && (isMarked(el) || isAfter(marks[0]) !== isAfter(marks[1]));
}

/**
 * Changes the text of an element that is to hold nothing else, as often as it moves, but not while it is marked.
 * Its node stays, so there is less to lay out than with a new one.
 */
export function write(el: Element, text: string): void {
  const node = el.firstChild;
  if (!(node instanceof Text) || node.nextSibling) el.textContent = text;
  else if (node.data !== text && !isMarked(el)) node.data = text;
}

/**
 * Brings what the element holds to the markup by changing only what differs, so that the focus,
 * typed text, scroll positions and everything else that the person is busy with stay as they are.
 *
 * An element with `data-own` keeps its content: a chart, a list or an editor draws itself.
 * A different value of `data-own` makes it another element. One with `data-busy` is left alone
 * altogether, while someone edits what it shows. One with `data-guest` stays where it stands, although no markup has it.
 */
export function patch(target: Element, markup: Markup): void {
  if (holds(target, markup)) return;
  const source = parseFor(target, markup);
  passFocusOn(target, () => patchChildren(target, source));
}

/** The markup that each element was last brought to, and, once that comes again, how the browser writes it. */
const patched = new WeakMap<Element, { text: string; written?: string }>();

/** Whether an element still holds what was drawn there, and the markup says the same again. That takes no parsing. */
function holds(target: Element, markup: Markup): boolean {
  const last = patched.get(target);
  if (last?.text !== markup.text) {
    patched.set(target, { text: markup.text });
    return false;
  }
  last.written ??= element(html`<template>${raw(markup.text.trim())}</template>`).innerHTML;
  return target.innerHTML === last.written;
}

/** When a change takes away, hides or disables what has the focus, what does the same gets it, or else `heir`, or what is near. */
function passFocusOn(target: Element, change: () => void, heir?: () => HTMLElement | undefined): void {
  const focused = document.activeElement as HTMLElement;
  const way = target.contains(focused) ? wayBack(focused) : [];
  change();
  const isLost = !focused.isConnected || focused.matches(':disabled, [hidden] *');
  if (!way.length || !isLost || ![document.body, focused].includes(document.activeElement as HTMLElement)) return;
  const next = heir?.();
  if (next) way.splice(1, 0, next);
  focusBack(way);
}

const shown = new WeakMap<Element, (string | null)[]>();

/**
 * Like `patch`, for content that is given element by element: those whose markup is as before cost nothing, and those
 * that aren't given stay as they are. When the one with the focus is gone, the next takes it over.
 */
export function patchItems(target: Element, items: readonly (Markup | undefined)[]): void {
  const at = [...target.children].indexOf(document.activeElement!);
  const heir = () => target.children[Math.min(at, target.childElementCount - 1)] as HTMLElement | undefined;
  passFocusOn(target, () => patchEach(target, items), heir);
}

function patchEach(target: Element, items: readonly (Markup | undefined)[]): void {
  const children = [...target.children];
  const known = shown.get(target) ?? [];
  const before = known.length === children.length ? known : children.map(() => null);
  const now = items.map((item, i) => item?.text ?? before[i]);
  shown.set(target, now);
  const most = Math.max(now.length, before.length);
  for (let start = 0; start < most; start++) {
    if (now[start] === before[start]) continue;
    // Where items have come or gone, the rest is compared as a whole.
    let end = now.length === before.length ? start + 1 : most;
    while (end < most && now[end] !== before[end]) end++;
    const source = parseFor(target, raw(now.slice(start, end).join('')));
    patchChildren(target, source, children[start] ?? null, children[end] ?? null);
    start = end;
  }
}

/** Brings the children from `old` up to `until` in line with the source. */
function patchChildren(
  target: Element,
  source: ParentNode,
  old: ChildNode | null = target.firstChild,
  until: ChildNode | null = null,
): void {
  let next = source.firstChild;
  while (next) {
    const following = next.nextSibling;
    if (!old || old === until) target.insertBefore(next, until);
    else if (old.isEqualNode(next)) old = old.nextSibling;
    else if (old instanceof Text && next instanceof Text) {
      old.data = next.data;
      old = old.nextSibling;
    } else if (sameElement(old, next)) {
      patchElement(old, next as Element);
      old = old.nextSibling;
    } else if (old instanceof Text || (standsLater(old, next) && !(isBusy(old) && standsLater(next, old)))) {
      // What stood here is gone; the next one may be looked for further down. Text, or a line break, never costs an element.
      const after: ChildNode | null = old.nextSibling;
      if (!isGuest(old)) old.remove();
      old = after;
      continue;
    } else if (next instanceof Text || isGuest(old) || (identity(old) && identity(next)) || standsLater(next, old))
      target.insertBefore(next, old);
    else {
      const after: ChildNode | null = old.nextSibling;
      old.replaceWith(next);
      old = after;
    }
    next = following;
  }
  while (old && old !== until) {
    const after: ChildNode | null = old.nextSibling;
    if (!isGuest(old)) old.remove();
    old = after;
  }
}

/** What makes an element that one and no other: whoever draws it, its record, or its own id. */
const identity = (node: Node): string | undefined =>
  node instanceof HTMLElement ? (node.dataset.own ?? node.dataset.id ?? node.id) : undefined;

const sameElement = (old: Node, next: Node): old is Element =>
  old instanceof Element && old.nodeName === next.nodeName && identity(old) === identity(next);

/** Whether the element is among those that follow, on the page or in its markup. */
function standsLater(from: ChildNode, wanted: Node): boolean {
  if (!identity(wanted)) return false;
  for (let node = from.nextSibling; node; node = node.nextSibling) if (sameElement(node, wanted)) return true;
  return false;
}

const isGuest = (node: Node): boolean => node instanceof Element && node.hasAttribute('data-guest');

/** Whether someone edits something in it. Others then move past it. */
const isBusy = (node: Node): boolean => node instanceof Element && !!node.querySelector('[data-busy]');

/** Elements as they were drawn, for those that look different since they were used. */
const drawn = new WeakMap<Element, Node>();

/**
 * Call this before an element changes because it is used, as a tab or a switch does, when no data hold the choice:
 * `patch` then leaves it so until its markup says something new.
 */
export function keepUse(el: Element): void {
  if (el.hasAttribute('used')) return;
  drawn.set(el, el.cloneNode());
  // So it never equals its markup, and is always looked at here.
  el.setAttribute('used', '');
}

const arranged = new WeakMap<Element, (el: Element) => void>();

/** Puts what an element holds in the order that the person wants, now and whenever `patch` brings it up to date. */
export function arrange<E extends Element>(el: E, order: (el: E) => void): void {
  order(el);
  arranged.set(el, order as (el: Element) => void);
}

/**
 * Whether the element has this for as long as it is in use: while its popover is open, or it has been given the focus,
 * or since somebody has unfolded it.
 */
const isLent = (el: Element, name: string): boolean =>
  name === 'tabindex'
    ? el === document.activeElement
    : el.matches('details')
      ? name === 'open'
      : (name === 'aria-haspopup' || name === 'aria-expanded') && el.matches('[aria-haspopup][aria-expanded]');

function patchElement(old: Element, next: Element): void {
  if (old.hasAttribute('data-busy')) return;
  if (!old.hasAttribute('used') || !drawn.get(old)?.isEqualNode(next.cloneNode())) {
    for (const { name } of [...old.attributes])
      if (!next.hasAttribute(name) && !isLent(old, name)) change(old, name, null);
    for (const { name, value } of next.attributes) if (old.getAttribute(name) !== value) change(old, name, value);
  }
  if (old instanceof HTMLTextAreaElement) {
    const text = next.textContent;
    if (old.textContent !== text) old.value = old.textContent = text;
  } else if (!next.hasAttribute('data-own')) {
    arranged.get(old)?.(next);
    patchChildren(old, next);
  }
}

/** Changes an attribute. A control that has been used no longer heeds those that it began with, so it is told as well. */
function change(el: Element, name: string, value: string | null): void {
  if (value === null) el.removeAttribute(name);
  else el.setAttribute(name, value);
  if (name === 'value' && el instanceof HTMLInputElement) el.value = value ?? '';
  if (name === 'checked' && el instanceof HTMLInputElement) el.checked = value !== null;
  if (name === 'selected' && el instanceof HTMLOptionElement) el.selected = value !== null;
}
