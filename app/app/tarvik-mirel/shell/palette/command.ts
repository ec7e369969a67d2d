/** A line of the command palette. */
export interface Command {
  /** The heading that it stands under. */
  g: string;
  icon: string;
  label: string;
  /** A small text at the right end. */
  hint: string;
  run(): unknown;
  /** What the search looks in. */
  kw: string;
}

/** A line of the palette; `words` are more by which it is found. */
export const command = (
  g: string,
  icon: string,
  label: string,
  hint: string,
  run: () => unknown,
  words = '',
): Command => ({
  g,
  icon,
  label,
  hint,
  run,
  kw: `${label} ${words} ${hint}`.toLowerCase(),
});
