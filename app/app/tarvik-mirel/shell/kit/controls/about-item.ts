import { $, $$ } from '../basics/dom.ts';
import { data, html, type Markup, type Piece } from '../markup/html.ts';
import { store } from '../state/store.ts';
import type { Control } from './values.ts';

/**
 * A part of a screen that is about one item. What is typed or ticked in it never turns up in the part about another
 * item, and is there again when this one comes back, until the page closes. With the attribute `kept` it also is after
 * that. A control counts by its `name`.
 */
export const aboutItem = (id: string, inside: Piece, attrs?: Markup): Markup =>
  html`<about-item${data({ id })} ${attrs}>${inside}</about-item>`;

const CONTROLS = 'input:not([type=file]), select, textarea';

const isTick = (control: Control): control is HTMLInputElement => control.matches('[type=checkbox], [type=radio]');

/** What a control holds by its markup. */
export const proposed = (control: Control): string | undefined =>
  control instanceof HTMLSelectElement
    ? ($<HTMLOptionElement>('[selected]', control) ?? control.options[0])?.value
    : control.defaultValue;

/** What a person has made of a control; nothing while it is as its markup says. */
function use(control: Control): Partial<HTMLInputElement> | undefined {
  if (isTick(control)) return control.checked === control.defaultChecked ? undefined : { checked: control.checked };
  const { value } = control;
  return value === proposed(control) ? undefined : { value };
}

/** Whether somebody has typed, ticked or chosen something else there than its markup says. */
export const isTouched = (part: Element): boolean => $$<Control>(CONTROLS, part).some(use);

/** Makes all that is typed, ticked or chosen there as its markup says again. */
export function untouch(part: Element): void {
  for (const control of $$<Control>(CONTROLS, part)) {
    if (isTick(control)) control.checked = control.defaultChecked;
    else control.value = proposed(control) ?? '';
  }
}

/**
 * A control and what its markup says. Once that says something new, what was typed before is out of date. Proposed days
 * are new each morning, which means nothing.
 */
const keyOf = (control: Control): string =>
  JSON.stringify([
    control.name,
    control.type !== 'date' && proposed(control),
    isTick(control) && control.defaultChecked,
  ]);

/** Gives a control back what a person has made of it, unless that can no longer be chosen. */
function restore(control: Control, typed: Typed): void {
  Object.assign(control, typed[keyOf(control)]);
  if (control instanceof HTMLSelectElement && control.selectedIndex < 0) control.value = proposed(control) ?? '';
}

/** What was typed about an item, by control. */
type Typed = Record<string, Partial<HTMLInputElement> | undefined>;

/** What was typed about items that are not on the page. */
const waiting = new Map<string, Typed>();

const kept = (): Record<string, Typed | undefined> => store.get('typed', {});

/** Forgets all that waits for its item. */
export function forgetTyped(): void {
  waiting.clear();
  store.set('typed', {});
}

class AboutItem extends HTMLElement {
  /** Its own controls, without those of another item within it. Files can't be put back, and passwords aren't kept. */
  get #controls(): Control[] {
    const all = $$<Control>('select[name], textarea[name], input[name]:not([type=file], [type=password])', this);
    return all.filter((control) => control.closest('about-item') === this);
  }

  get #typed(): Typed | undefined {
    const typed = this.#controls.map((control) => [keyOf(control), use(control)] as const).filter(([, now]) => now);
    return typed.length ? Object.fromEntries(typed) : undefined;
  }

  /** Holds what was typed about its item elsewhere. */
  follow(typed: Typed = {}): void {
    untouch(this);
    for (const control of this.#controls) restore(control, typed);
  }

  connectedCallback(): void {
    const id = this.dataset.id!;
    const isKept = this.hasAttribute('kept');
    const typed = isKept ? kept()[id] : waiting.get(id);
    if (typed) for (const control of this.#controls) restore(control, typed);
    if (!isKept) return;
    this.oninput = () => {
      const now = this.#typed;
      store.set('typed', { ...kept(), [id]: now });
      // The phone and the desktop may both be on the page with it, one of them hidden.
      for (const one of $$<AboutItem>(`[hidden] about-item[data-id="${CSS.escape(id)}"]`)) one.follow(now);
    };
  }

  disconnectedCallback(): void {
    const typed = this.#typed;
    if (typed) waiting.set(this.dataset.id!, typed);
    else waiting.delete(this.dataset.id!);
  }
}
customElements.define('about-item', AboutItem);
