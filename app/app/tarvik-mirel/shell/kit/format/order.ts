let russian: Intl.Collator | undefined;

/** Compares texts for sorting as Russian dictionaries do, and numbers inside them by their value. */
export function compareTexts(a: string, b: string): number {
  // The browser needs a while for its first comparison, so the start of the page doesn't ask for it.
  russian ??= new Intl.Collator('ru', { numeric: true });
  return russian.compare(a, b);
}
