import { $ } from '../basics/dom.ts';
import { html, type Markup, type Piece } from '../markup/html.ts';

/**
 * A conversation of messages, which scrolls. It opens at its end, and stays where its reader is: at the end
 * when a message arrives, or with older ones. Whoever writes is led to what they have written.
 */
export const conversation = (id: string, messages: Piece): Markup =>
  html`<message-scroll data-id="${id}"><div class="chat" id="${id}" role="log" aria-label="Переписка">${messages}</div></message-scroll>`;

/** A reader as near to the end as this, in pixels, is at the end. */
const NEAR = 90;

// The style sheet lays it out from its end, where the browser then begins and stays by itself. What is added here is
// for readers who are nearly there, and for those who write.
customElements.define(
  'message-scroll',
  class extends HTMLElement {
    #atEnd = true;
    #height = 0;
    #mine: Element | null = null;

    #growth = new ResizeObserver(() => {
      const mine = $('.chat > :nth-last-child(1 of .me)', this);
      const isNew = mine !== this.#mine && this.#mine?.isConnected !== false;
      if (this.#atEnd || isNew) this.scrollTop = 0;
      this.#mine = mine;
      this.#height = this.scrollHeight;
      // Once it has been hidden, it opens anew.
      this.#atEnd ||= !this.offsetHeight;
    });

    connectedCallback(): void {
      this.#growth.observe(this.firstElementChild!);
      this.addEventListener('scroll', () => {
        // The browser also scrolls when it makes room for what has come, which the reader hasn't seen yet.
        if (this.scrollHeight === this.#height) this.#atEnd = this.scrollTop > -NEAR;
      });
    }
  },
);
