import { av } from '../markup/badges.ts';
import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';
import type { Tone } from '../markup/tones.ts';

export interface Message {
  id?: string;
  /** Written on this side, so it stands at the right. */
  me?: boolean;
  /** Who has written it, and to whom that person belongs. */
  who?: string;
  org?: string;
  /** It follows one of the same person at once: picture and name aren't repeated. */
  follows?: boolean;
  /** The message that it answers, as a `quote`. */
  re?: Piece;
  text?: Piece;
  /** What comes with the text: an attachment as an `item`, a translation. */
  more?: Piece;
  /** Colours a message that isn't an ordinary one, such as an internal note, and says what it is. */
  tone?: Tone;
  caption?: Piece;
  /** When it was written. */
  at?: Piece;
  edited?: boolean;
  /** Whether the other side has read it; without an answer nothing is said about that. */
  read?: boolean;
  /** What stands below it: `reactions`, buttons. Those in `acts` appear under the pointer. */
  below?: Piece;
  /** What a press on it does where there is no pointer, and so no buttons that appear. */
  use?: Data;
}

const tick = (read: boolean): Markup =>
  html`<span title="${read ? 'Прочитано' : 'Доставлено'}">${ic(read ? 'check2' : 'check', 14)}</span>`;

/** A message of a conversation. */
export function message(said: Message): Markup {
  const { id, me, who, org, follows, re, text, more, tone = '', caption, at, edited, read, below, use } = said;
  const about = [caption, edited && 'изменено', at].filter(Boolean);
  const named = who && !me && !follows;
  return html`<div class="msg ${me && 'me'} ${follows && 'follows'}" tabindex="-1"${data({ id })}>
    ${named && av(who, 32)}
    <div>
      ${named && html`<p class="who"><b>${who}</b>${org && html`<span class="tag">${org}</span>`}</p>`}
      <div class="bubble ${tone}"${use && html` role="button" tabindex="0" title="Действия с сообщением"${data(use)}`}>
        ${re}${text && html`<div class="lines">${text}</div>`}${more}
        ${(about.length > 0 || read !== undefined) && html`<small>${about.map((part) => html`<span>${part}</span>`)}${read !== undefined && tick(read)}</small>`}
      </div>
      ${below}
    </div>
  </div>`;
}

/** A line between messages: a day, or something that has happened. */
export const between = (text: Piece): Markup => html`<p class="between">${text}</p>`;

/** Stands at the end while somebody is writing, with that one's picture. */
export const writing = (face: Markup): Markup =>
  html`<div class="msg writing">${face}<div class="bubble" role="img" aria-label="Пишет"><i></i><i></i><i></i></div></div>`;

/** A message that is being answered or edited, in brief. With an action it leads there. */
export const quote = (title: Piece, text: Piece, action?: Data): Markup => {
  const inside = html`<b>${title}</b><span>${text}</span>`;
  return action
    ? html`<button type="button" class="quote"${data(action)}>${inside}</button>`
    : html`<div class="quote">${inside}</div>`;
};
