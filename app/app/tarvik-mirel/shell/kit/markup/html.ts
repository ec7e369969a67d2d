/** Finished markup. Everything else is text, which `html` escapes. */
export class Markup {
  readonly text: string;
  constructor(text: string) {
    this.text = text;
  }
  toString(): string {
    return this.text;
  }
}

/** What may stand in a template: markup as it is, text escaped, lists joined; nothing and booleans leave no trace. */
export type Piece = Markup | string | number | boolean | null | undefined | readonly Piece[];

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** Text that is safe inside markup and attribute values. `html` does this by itself. */
export function esc(value: unknown): string {
  const text = value == null ? '' : String(value);
  return /[&<>"']/.test(text) ? text.replace(/[&<>"']/g, (char) => ENTITIES[char]) : text;
}

function show(piece: Piece): string {
  if (piece instanceof Markup) return piece.text;
  if (typeof piece === 'string') return esc(piece);
  if (typeof piece === 'number') return String(piece);
  if (Array.isArray(piece)) {
    let text = '';
    for (const part of piece) text += show(part);
    return text;
  }
  return '';
}

/** Builds markup: html`<b>${name}</b>`. Whatever is put in stays text unless it is markup itself. */
export function html(strings: TemplateStringsArray, ...pieces: Piece[]): Markup {
  let text = strings[0];
  for (let i = 0; i < pieces.length; i++) text += show(pieces[i]) + strings[i + 1];
  return new Markup(text);
}

/** Markup from a text that this program wrote itself, such as an icon's drawing. Never for texts of users or files. */
export const raw = (text: string): Markup => new Markup(text);

export const EMPTY = raw('');

/** The arguments that an element carries to its action: `data({ id: 5 })` is ` data-id="5"`. */
export type Data = Record<string, string | number | null | undefined>;

export function data(values: Data | undefined): Markup {
  if (!values) return EMPTY;
  let text = '';
  for (const key in values) {
    const value = values[key];
    if (value != null) text += ` data-${key}="${esc(value)}"`;
  }
  return raw(text);
}

/** The markup's text alone, without its tags. What is text already costs nothing: long lists are searched by it. */
export const plainText = (markup: Piece): string =>
  typeof markup === 'string'
    ? markup
    : (new DOMParser().parseFromString(String(html`${markup}`), 'text/html').body.textContent ?? '');
