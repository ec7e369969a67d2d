/** The colours of avatars; a person keeps theirs, since a hash of the name picks it. */
export const AVC = [
  '#3346F0',
  '#C2410C',
  '#0F766E',
  '#A16207',
  '#BE185D',
  '#15803D',
  '#6D28D9',
  '#B91C1C',
  '#0369A1',
  '#4D7C0F',
  '#7C3AED',
  '#0E7490',
];

/** A monogram of at most two letters for a person, a company or a service. */
export const initials = (name: unknown): string =>
  String(name)
    .replace(/[«»"()]/g, '')
    .split(/[\s\-/:]+/)
    .filter(Boolean)
    .slice(0, 2)
    .map((word) => [...word][0])
    .join('')
    .toUpperCase();

/** A title or a note as it stands inside a sentence: it begins in lower case, unless with an abbreviation or with Mirel. */
export function inSentence(text?: string): string {
  if (!text) return '';
  const [first] = text.split(/[\s,-]/, 1);
  return /^Mirel$|[A-ZА-ЯЁ].*[A-ZА-ЯЁ]/.test(first) ? text : text[0].toLowerCase() + text.slice(1);
}

/** How a person is addressed. */
export const firstName = (name: string): string => name.split(' ', 1)[0];
