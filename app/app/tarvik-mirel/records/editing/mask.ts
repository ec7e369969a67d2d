const isSolid = (char: string | undefined): boolean => !!char && /[\p{L}\d]/u.test(char);

const solid = (text: string): number => [...text].filter(isSolid).length;

/** Puts what is typed into its mask. The caret stays where the person types. */
export function remask(input: HTMLInputElement, mask: (text: string) => string): void {
  const typed = input.value;
  const masked = mask(typed);
  if (masked === typed) return;
  // Counted from the end, since masks put characters in front; what is too long falls off at the end.
  let behind = solid(typed.slice(input.selectionStart ?? typed.length)) - Math.max(0, solid(typed) - solid(masked));
  let caret = masked.length;
  while (caret > 0 && behind > 0) if (isSolid(masked[--caret])) behind--;
  input.value = masked;
  input.setSelectionRange(caret, caret);
}

/** Before a deletion: steps over what the mask has put there, so that a digit goes, not a bracket that would return. */
export function stepOverMask(input: HTMLInputElement, backward: boolean): void {
  const { value, selectionStart, selectionEnd } = input;
  if (selectionStart === null || selectionStart !== selectionEnd) return;
  const step = backward ? -1 : 1;
  let caret = selectionStart;
  const next = () => value[backward ? caret - 1 : caret];
  while (next() && !isSolid(next())) caret += step;
  if (next()) input.setSelectionRange(caret, caret);
}
