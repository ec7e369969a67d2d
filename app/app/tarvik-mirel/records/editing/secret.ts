/*
 * Shows, hides and generates the value of a secret field. Both actions find their control by its
 * data-fk ancestor. A generated key goes through xSet, so the form counts it as entered, and is
 * then shown as plain text.
 */
import { $, A, element, ic, toast } from '#kit';
import { fieldOf, formOf, xSet } from './state.ts';

/** Letters and digits that can't be taken for each other. */
const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnopqrstuvwxyz23456789';
const LENGTH = 28;

/** A random key. Bytes that would favour the first signs are drawn again. */
function randomKey(): string {
  let key = '';
  // With 57 signs, bytes from 228 (4 × 57) up are skipped, so 28 bytes may give fewer than 28
  // signs and another batch is drawn.
  while (key.length < LENGTH)
    for (const byte of crypto.getRandomValues(new Uint8Array(LENGTH)))
      if (byte < 256 - (256 % SIGNS.length) && key.length < LENGTH) key += SIGNS[byte % SIGNS.length];
  return key;
}

const show = (control: HTMLElement, shown: boolean): void => {
  const [input, eye] = [$<HTMLInputElement>('input', control)!, $('button', control)!];
  input.type = shown ? 'text' : 'password';
  eye.title = eye.ariaLabel = shown ? 'Скрыть' : 'Показать';
  eye.replaceChildren(element(ic(shown ? 'eyeoff' : 'eye')));
};

const controlAt = (el: HTMLElement) => el.closest<HTMLElement>('[data-fk]')!;

A.xSecShow = (el) => show(controlAt(el), $<HTMLInputElement>('input', controlAt(el))!.type === 'password');

A.xSecGen = (el) => {
  const control = controlAt(el);
  const form = formOf(control)!;
  xSet(form, fieldOf(form, control).k, randomKey());
  show(control, true);
  toast(`Сгенерирован ключ из ${LENGTH} символов`);
};
