import { $$, run } from '#kit';
import { nextLine } from './rows.ts';
import { type Form, formOf } from './state.ts';

/** Says that what is typed in an input is complete, without leaving it. */
const complete = (input: HTMLElement) => input.dispatchEvent(new Event('change', { bubbles: true }));

/** What a key does in a control; nothing where the browser knows best. */
function meaning(el: HTMLElement, form: Form, { key, ctrlKey, metaKey, shiftKey }: KeyboardEvent) {
  // In a dialog this presses its main button.
  if (key === 'Enter' && (ctrlKey || metaKey)) return form.root.matches('.modal') ? undefined : form.submit;
  if (el instanceof HTMLSelectElement && key === 'Enter') return form.submit;
  if (el.matches('.pick') && key === 'ArrowDown') return () => el.click();
  if (!(el instanceof HTMLInputElement) || !el.closest('[data-fk]') || shiftKey) return;

  const box = el.closest<HTMLElement>('.box');
  if (box) {
    if (key === 'ArrowDown' || (key === 'Enter' && el.readOnly)) return () => run('xTagsFocus', box);
    if (key === 'Backspace' && !el.value) return () => $$('.chip button', box).at(-1)?.click();
    if ((key === ',' || key === ';') && el.value) return () => complete(el);
  }
  if (key === 'ArrowDown' && el.closest('[data-ft=date]')) return () => run('xDateOpen', el);
  if (key !== 'Enter') return;
  if (el.dataset.part) return () => nextLine(el);
  const adds = 'add' in el.dataset && el.value;
  return () => {
    complete(el);
    if (!adds) form.submit?.();
  };
}

/** A letter typed where something is chosen from a list begins the search there: the list has the focus by the time it comes. */
function openBy({ key, ctrlKey, metaKey, altKey }: KeyboardEvent, el: HTMLElement): boolean {
  const opens = el.matches('.pick, .box input:read-only') && key.length === 1 && key !== ' ';
  if (!opens || ctrlKey || metaKey || altKey) return false;
  el.click();
  return true;
}

document.addEventListener('keydown', (event) => {
  const el = event.target as HTMLElement;
  const form = formOf(el);
  if (form && openBy(event, el)) return;
  const act = form && meaning(el, form, event);
  if (!act) return;
  event.preventDefault();
  act();
});
