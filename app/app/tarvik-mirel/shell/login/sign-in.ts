/*
 * Registers the sign-in actions in `A` under the names that the markup carries in `data-a`, and
 * drives the two steps of the login card. `lgNext` and `lgSso` lead to `askCode`, which puts the
 * second step into the card and listens to its boxes. Once these are full, by typing, pasting or
 * `lgFill`, `signInSoon` waits a moment and calls `lgOtp`, which sets `S.logged` and renders the
 * app anew.
 */
import { ME } from '#data';
import { $, $$, A, digits, firstName, ic, place, S, toast, validate } from '#kit';
import { renderApp } from '../app.ts';
import { loginStep1, loginStep2 } from './login.ts';

const card = () => $('#login .card')!;

A.logout = () => {
  S.logged = false;
  S.cop = false;
  renderApp();
  $('#lgEmail')?.focus();
};

A.lgShow = (el) => {
  const input = $<HTMLInputElement>('#lgPass')!;
  input.type = input.type === 'password' ? 'text' : 'password';
  place(el, ic(input.type === 'password' ? 'eye' : 'eyeoff', 18));
};

A.lgNext = () => {
  const required = [
    ['lgEmail', 'Введите почту'],
    ['lgPass', 'Введите пароль'],
  ] as const;
  if (validate(card(), required)) askCode();
};

A.lgSso = (el) => {
  toast(`Вход через ${el.textContent} подтверждён`);
  askCode();
};

A.lgBack = () => {
  // A sign-in still pending would fire on the first step, where `boxes()` is empty and `some`
  // therefore finds nothing missing.
  clearTimeout(soon);
  place(card(), loginStep1());
  $('#lgEmail')!.focus();
};

const boxes = () => $$<HTMLInputElement>('#login .code input');

/** Asks for the code: digits go from box to box, typed or pasted, and the sixth one signs in. */
function askCode(): void {
  place(card(), loginStep2());
  const all = boxes();
  all[0].focus();
  const code = $('#login .code')!;
  code.addEventListener('input', ({ target }) => {
    const box = target as HTMLInputElement;
    // Typing 7 behind a 4 makes "47", of which the 7 stays.
    box.value = digits(box.value).slice(-1);
    if (box.value) all[all.indexOf(box) + 1]?.focus();
    if (all.every(({ value }) => value)) signInSoon(200);
  });
  code.addEventListener('keydown', ({ key, target }) => {
    const box = target as HTMLInputElement;
    // The key comes before the deletion, so a box with a digit loses that first and only an empty
    // one moves the focus back.
    if (key === 'Backspace' && !box.value) all[all.indexOf(box) - 1]?.focus();
  });
  code.addEventListener('paste', (event) => {
    const typed = digits(event.clipboardData?.getData('text')).slice(0, 6);
    if (!typed) return;
    event.preventDefault();
    fill(typed);
    if (typed.length === 6) signInSoon(200);
  });
}

function fill(code: string): void {
  const all = boxes();
  [...code].forEach((digit, i) => {
    // A value set by script fires no `input` event, so whoever calls `fill` starts the sign-in
    // itself.
    all[i].value = digit;
  });
  // Three digits focus the fourth box; six would point past the end, hence the limit of 5.
  all[Math.min(code.length, 5)].focus();
}

A.lgFill = () => {
  fill('605271');
  signInSoon(250);
};

let soon: ReturnType<typeof setTimeout> | undefined;

/** Signs in once the last digit has been seen. */
function signInSoon(delay: number): void {
  clearTimeout(soon);
  soon = setTimeout(() => A.lgOtp?.(card()), delay);
}

A.lgOtp = () => {
  clearTimeout(soon);
  if (boxes().some(({ value }) => !value)) return toast('Введите все 6 цифр кода', 'warn');
  S.logged = true;
  renderApp();
  toast(`С возвращением, ${firstName(ME.name)}`);
};
