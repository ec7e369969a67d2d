/** A line of the command palette. */
export interface Command {
  /** The heading that it stands under. */
  g: string;
  icon: string;
  label: string;
  /** The label as the search compares it. */
  title: string;
  /** A small text at the right end. */
  hint: string;
  run(): unknown;
  /** What the search looks in. A getter would make each of many thousand lines ten times as slow to build. */
  kw(): string;
}

/** A line of the palette; `words` are more by which it is found. What takes time to say, a function says once it is searched for. */
export function command(
  g: string,
  icon: string,
  label: string,
  hint: string,
  run: () => unknown,
  words: string | (() => string) = '',
): Command {
  const title = label.toLowerCase();
  let kw: string | undefined;
  return {
    g,
    icon,
    label,
    title,
    hint,
    run,
    kw() {
      kw ??= `${label} ${typeof words === 'string' ? words : words()} ${hint}`.toLowerCase();
      return kw;
    },
  };
}
