let russian: Intl.Collator | undefined;

/** Compares texts for sorting as Russian dictionaries do, and numbers inside them by their value. */
export function compareTexts(a: string, b: string): number {
  // The browser needs a while for its first comparison, so the start of the page doesn't ask for it.
  russian ??= new Intl.Collator('ru', { numeric: true });
  return russian.compare(a, b);
}

/** Compares numbers as numbers, anything else as Russian texts. */
export function compareKeys(a: number | string, b: number | string): number {
  if (typeof a === 'number' && typeof b === 'number') return a === b ? 0 : a - b;
  return compareTexts(String(a), String(b));
}
