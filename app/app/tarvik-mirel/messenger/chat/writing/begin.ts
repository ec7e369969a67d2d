import { putText, S } from '#kit';
import { box } from '../open.ts';

/** Once a chat is on screen, begins the next message with what was asked for. What is written there already stays. */
export function beginMessage(): void {
  const { begin } = S.cx;
  const field = box();
  if (!begin || !field) return;
  S.cx.begin = null;
  // A beginning that nobody has gone on with gives way to the next one.
  const written = field.value.replace(/(^|\n)По заказу \S+: $/, '');
  if (field.value.includes(begin)) field.focus();
  else putText(field, written ? `${written}\n${begin}` : begin);
}
