import { $, $$ } from '../basics/dom.ts';

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** Whether every required control has a value. Those that are blank say what is missing, and the first gets the focus. */
export function validate(root: ParentNode, required: readonly (readonly [id: string, message: string])[]): boolean {
  let first: Control | undefined;
  for (const [id, message] of required) {
    const control = $<Control>(`#${CSS.escape(id)}`, root);
    if (!control) continue;
    const blank = !control.value.trim();
    if (blank) first ??= control;
    const field = control.closest<HTMLElement>('.field');
    if (field) showError(field, blank ? message : null);
  }
  first?.focus();
  return !first;
}

/** Puts the message in place of the field's hint, or brings the hint back. */
function showError(field: HTMLElement, message: string | null): void {
  field.classList.toggle('err', message !== null);
  let hint = $('.fh', field);
  if (!hint) {
    if (message === null) return;
    hint = document.createElement('span');
    hint.className = 'fh';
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
