import { $, $$ } from '../basics/dom.ts';
import { noteId } from './fields.ts';

export type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

type Rule = readonly [id: string, message: string, isRight?: (value: string) => boolean];

/**
 * Whether every control has a value, or the right one. Those that don't say what is expected,
 * and the first of them gets the focus.
 */
export function validate(root: ParentNode, rules: readonly Rule[]): boolean {
  let first: Control | undefined;
  for (const [id, message, isRight = Boolean] of rules) {
    const control = $<Control>(`#${CSS.escape(id)}`, root);
    if (!control) continue;
    const wrong = !isRight(control.value.trim());
    if (wrong) first ??= control;
    control.ariaInvalid = wrong ? 'true' : null;
    const field = control.closest<HTMLElement>('.field');
    if (field) showError(field, id, wrong ? message : null);
  }
  first?.focus();
  return !first;
}

/** Puts the message in place of the field's hint, or brings the hint back. */
function showError(field: HTMLElement, id: string, message: string | null): void {
  field.classList.toggle('err', message !== null);
  let hint = $('.fh', field);
  if (!hint) {
    if (message === null) return;
    hint = document.createElement('span');
    hint.className = 'fh';
    hint.id = noteId(id);
    field.append(hint);
  }
  hint.dataset.hint ??= hint.textContent ?? '';
  hint.textContent = message ?? hint.dataset.hint;
}

/** What the controls with an id hold: a text each, or for a tick box whether it is ticked. */
export function formVals<Values extends Record<string, string | boolean> = Record<string, string>>(
  root: ParentNode,
): Values {
  const controls = $$<Control>(':is(input, select, textarea)[id]', root);
  const values = controls.map((control) => [
    control.id,
    control instanceof HTMLInputElement && control.type === 'checkbox' ? control.checked : control.value.trim(),
  ]);
  return Object.fromEntries(values);
}

/** Writes a text in place of what stands in an input or text area, or in a part of it, from where Ctrl+Z brings it back. */
export function putText(
  control: HTMLInputElement | HTMLTextAreaElement,
  text: string,
  from = 0,
  to = control.value.length,
): void {
  control.focus();
  control.setSelectionRange(from, to);
  // The only way that the browser can undo.
  document.execCommand('insertText', false, text);
}
