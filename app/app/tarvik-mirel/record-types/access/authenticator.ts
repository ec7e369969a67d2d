import { closeToast, copyText, toast } from '#kit';
import { xNotify } from '#records';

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
  xNotify({ ic: 'shield', t, d: `${purpose}. Действует минуту`, route: 'security' });
  message = toast(t, 'info', { label: 'Скопировать', fn: () => copyText(sent), ms: LIFETIME });
  setTimeout(() => code === sent && endCode(), LIFETIME);
}

export const isCode = (entered: string): boolean => !!code && entered === code;
