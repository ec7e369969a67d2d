import { html, type Piece, plainText, raw } from '#kit';

/** An answer's text alone, as it reads on the page: cells of a table beside, all else below each other. */
export function lmPlain(answer: Piece): string {
  const { text } = html`${answer}`;
  const parted = text.replace(/<br>|<\/(?:p|li|tr|div|dd|h\d)>/g, '\n$&').replace(/<\/(?:td|th|dt)>/g, ' $&');
  return plainText(raw(parted))
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}
