import { html, type Markup, message } from '#kit';

type Said = readonly [byClient: boolean, text: string];

/** A conversation of the client's with somebody who works for the holding, as the client sees it. */
export const talkHTML = (said: readonly Said[], who: string): Markup =>
  html`${said.map(([me, text], i) => message({ me, who, text, follows: said[i - 1]?.[0] === me }))}`;
