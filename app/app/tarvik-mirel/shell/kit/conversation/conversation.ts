import { A } from '../actions/registry.ts';
import { $, $$, stepTo } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';
import { ibtn } from '../controls/buttons.ts';
import { html, type Markup, type Piece } from '../markup/html.ts';

/**
 * A conversation of messages, which scrolls. It opens at its end, and stays where its reader is: at the end
 * when a message arrives, or with older ones. Whoever writes is led to what they have written.
 * The arrows lead from message to message, and to the buttons of each. One Tab passes a conversation that is `long`.
 */
export const conversation = (id: string, messages: Piece, long = false): Markup =>
  html`<message-scroll${long && html` class="long"`} data-id="${id}" tabindex="0">${ibtn('arrowd', 'toLatest', 'К последним сообщениям', { cls: '', attrs: html`tabindex="-1"` })}<div class="chat" id="${id}" role="log" aria-label="Переписка">${messages}</div></message-scroll>`;

/** A reader as near to the end as this, in pixels, is at the end. */
const NEAR = 90;

/** Whether no messages can be missing between two that stand one after the other in a long conversation. */
function isNear(one: Element, other: Element): boolean {
  const [run, next] = [one.closest('.run'), other.closest('.run')];
  return run === next || run?.nextElementSibling === next || next?.nextElementSibling === run;
}

// The style sheet lays it out from its end, where the browser then begins and stays by itself. What is added here is
// for readers who are nearly there, and for those who write.
class MessageScroll extends HTMLElement {
  #states = this.attachInternals().states;
  #room = 0;
  #last: Element | undefined;

  #growth = new ResizeObserver(() => {
    const newest = last($$('.msg:not(.writing)', this));
    const isNew = newest !== this.#last && this.#last?.isConnected;
    if (this.#atEnd || (isNew && newest?.matches('.me'))) this.scrollTop = 0;
    this.#last = newest;
    this.#room = this.#latest;
    // Once it has been hidden, it opens anew.
    this.#atEnd ||= !this.offsetHeight;
  });

  /** Whether the latest messages are being read. The style sheet knows as well. */
  get #atEnd(): boolean {
    return !this.#states.has('away');
  }

  set #atEnd(is: boolean) {
    if (is) this.#states.delete('away');
    else this.#states.add('away');
  }

  /** How much room the latest messages take. Older ones may be drawn at any time, which moves nobody. */
  get #latest(): number {
    const talk = $('.chat', this)!;
    const run = $('.run:nth-last-child(2 of .run)', talk);
    return talk.offsetHeight - (run ? run.offsetTop - talk.offsetTop : 0);
  }

  connectedCallback(): void {
    // Tab leaves out all that stands in such a slot.
    if (this.matches('.long') && !this.shadowRoot)
      this.attachShadow({ mode: 'open' }).innerHTML = '<slot tabindex="-1"></slot>';
    this.#growth.observe($('.chat', this)!);
    this.addEventListener('scroll', () => {
      // The browser also scrolls when it makes room for what has come, which the reader hasn't seen yet.
      if (this.#latest === this.#room) this.#atEnd = this.scrollTop > -NEAR;
    });
    this.addEventListener('keydown', (event) => {
      // From a message, it would lead to the next button in there.
      if (event.key === 'Tab' && this.shadowRoot) return this.focus({ preventScroll: true });
      const next = !event.ctrlKey && !event.altKey && !event.metaKey && this.#next(event.key);
      if (!next) return;
      event.preventDefault();
      next.focus({ preventScroll: true });
      this.show(next, 'nearest');
    });
  }

  /** Where a key leads: to another message, or to a button of this one. */
  #next(key: string): HTMLElement | undefined {
    const said = $$('.msg:not(.writing)', this);
    const at = said.findIndex((message) => message.contains(document.activeElement));
    if (at < 0) {
      const { bottom } = this.getBoundingClientRect();
      const inSight = said.findLast((message) => message.getBoundingClientRect().top < bottom);
      return /^Arrow(Up|Down)$/.test(key) ? inSight : undefined;
    }
    if (/^Arrow(Left|Right)$/.test(key))
      return stepTo([said[at], ...$$('button:enabled', said[at])], key, ['ArrowLeft', 'ArrowRight']);
    const next = { ArrowUp: said[at - 1], ArrowDown: said[at + 1] }[key];
    // Where those between aren't drawn yet, the browser scrolls to them.
    if (next) return isNear(next, said[at]) ? next : undefined;
    return { Home: said[0], End: last(said) }[key];
  }

  /** Brings something into sight. Its reader stays there, whatever comes meanwhile. */
  show(el: HTMLElement, block: ScrollLogicalPosition): void {
    el.scrollIntoView({ block, inline: 'nearest', behavior: 'instant' });
    this.#atEnd = this.scrollTop > -NEAR;
  }

  /** Scrolls so far from the end, where its reader then stays as well. */
  scrollBack(top: number): void {
    this.scrollTop = top;
    this.#atEnd = this.scrollTop > -NEAR;
  }
}
customElements.define('message-scroll', MessageScroll);

/** Leads to a message, which then stands in the middle. */
export const showMessage = (message: HTMLElement): void =>
  message.closest<MessageScroll>('message-scroll')!.show(message, 'center');

/** Brings the reader of a conversation that has been drawn anew back to where its `scrollTop` was. */
export const readOn = (view: HTMLElement, top: number): void => (view as MessageScroll).scrollBack(top);

A.toLatest = ({ parentElement: view }) => {
  view!.scrollTop = 0;
  // The button goes.
  view!.focus({ preventScroll: true });
};
