import { btn, html, type Markup, note, type Piece, pageHead } from '#kit';
import { PER } from '#records';
import { partnerLogo } from './logo.ts';

interface Portal {
  /** What the holding's own people read above the partner's pages, and the button that makes them the partner. */
  title: string;
  sub: string;
  seen: Piece;
  enter: string;
  persona: 'client' | 'supplier';
  /** The partner's company: its short and its legal name, what else tells who it is, and its buttons. */
  co: string;
  legal: string;
  about: string;
  acts?: Piece;
}

/** The head of a portal in which people of another company work. */
export const portalHead = ({ title, sub, seen, enter, persona, co, legal, about, acts }: Portal): Markup => html`
  ${
    !PER()?.ext &&
    html`${pageHead(title, sub)}${note('eye', seen, 'acc', btn(enter, { icon: 'login', cls: 'sm', a: 'personaGo', data: { id: persona } }))}`
  }
  <header class="page-head faced">
    ${partnerLogo(persona, co, 48)}
    <hgroup><h1>${legal}</h1><p>${about}</p></hgroup>
    ${acts && html`<div class="acts">${acts}</div>`}
  </header>`;
