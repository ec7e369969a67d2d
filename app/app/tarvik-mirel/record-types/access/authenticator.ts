import { ME } from '#data';
import { A, closeToast, copyText, type Markup, textLink, toast } from '#kit';
import { focusFirst, formOf, xNotify, xSet } from '#records';

// The authenticator on the user's phone is imitated: its codes come as notifications.

const LIFETIME = 60_000;

let code = '';
let message: HTMLElement | undefined;

/** Makes the last code worthless: it has been used, or its time is over. */
export function endCode(): void {
  code = '';
  if (message) closeToast(message);
}

/** Sends a new code, the only one that is good from now on. The message is there for who can't get to the bell. */
export function sendCode(purpose: string): void {
  endCode();
  const sent = String(crypto.getRandomValues(new Uint32Array(1))[0] % 1_000_000).padStart(6, '0');
  code = sent;
  const t = `Код подтверждения: ${sent}`;
  xNotify({ ic: 'shield', t, d: `${purpose}. Действует минуту`, route: 'security', to: ME.id });
  message = toast(t, 'info', { label: 'Скопировать', fn: () => copyText(sent), ms: LIFETIME });
  setTimeout(() => code === sent && endCode(), LIFETIME);
}

/** What is wrong with an entered code. */
export function checkCode(entered: string): string | undefined {
  if (!/^\d{6}$/.test(entered)) return '6 цифр';
  if (!code) return 'Код больше не действует, запросите новый';
  return entered === code ? undefined : 'Неверный код';
}

/** Asks for another code, in the dialog that has a field for it. */
export const codeAgain = (purpose: string): Markup => textLink('Прислать новый код', { a: 'newCode', v: purpose });

A.newCode = (button) => {
  const form = formOf(button)!;
  sendCode(button.dataset.v!);
  xSet(form, 'code', '');
  focusFirst(form, 'code');
};
